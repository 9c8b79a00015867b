import { choose } from '#/components/overlay/ask';
import { tellFailure } from '#/components/overlay/tellFailure';
import { groupBy } from '#/services/platform/groupBy';
import { $t } from '#/services/text/intl';
import type { ActivityTab } from '#/trade/mall/activity/ActivityEditor';
import { type ActivityGoods, isRunning } from '#/trade/mall/activity/activity';
import type { ActivityForm } from '#/trade/mall/activity/activityForm';
import { editGoods } from '#/trade/mall/activity/editGoods';
import { editPart } from '#/trade/mall/activity/editPart';
import { GoodsLines } from '#/trade/mall/activity/GoodsLines';
import {
  closedVariants,
  type GroupPurchase,
  hasOwnGoods,
  newOwnLine,
  readgrouppurchaseSetting,
} from '#/trade/mall/group/groupPurchase';

type Form = ActivityForm<GroupPurchase>;

/** Groups lines by product, in the order in which the products first occur. */
const inGroups = (lines: readonly ActivityGoods[]): ActivityGoods[] =>
  [...groupBy(lines, ({ product_id }) => product_id).values()].flat();

/** Opens the settings of a line, or of a `fresh` one that isn't in the list yet. */
async function editLine(form: Form, line: ActivityGoods, fresh?: ActivityGoods) {
  const { record, isEditable, change } = form;
  const { products = [] } = record;
  const edited = await editPart('zorvane/zorvane-grouppurchase-promotion/good-setting', form, isEditable, {
    productIndex: fresh ? products.length : products.indexOf(line),
    variantGood: line,
    autoCreate: !!fresh,
    isSelfCreate: !!fresh || hasOwnGoods(record),
  });
  if (edited) change((held) => ({ ...held, ...edited(held) }));
}

/** Adds goods of the library, or goods of the activity alone where the mall allows them. */
async function addGoods(form: Form, pick: () => Promise<void>) {
  const { id, products = [] } = form.record;
  const addOwn = (like: Parameters<typeof newOwnLine>[0]) => {
    const fresh = newOwnLine(like);
    return editLine(form, fresh, fresh);
  };
  if (hasOwnGoods(form.record)) return addOwn(products[0]!);
  const offered = id || products.length ? undefined : (await readgrouppurchaseSetting())?.self_create_product;
  if (!offered) return pick();
  const source = await choose($t({ defaultMessage: '新增商品' }), [
    { label: $t({ defaultMessage: '从商品库选择' }), value: 'library' },
    { label: $t({ defaultMessage: '自建商品' }), value: 'own' },
  ]);
  if (source === 'own') return addOwn(offered);
  return source && pick();
}

/** The goods of a group purchase. */
export function purchaseGoodsTab(form: Form): ActivityTab<GroupPurchase> {
  const { record } = form;
  const isSelfCreate = hasOwnGoods(record);
  const { lines: all, pick, remove } = editGoods(form, { disabledIds: isRunning(record) ? closedVariants(form) : [] });
  const lines = isSelfCreate ? all : inGroups(all);
  return {
    title: $t({ defaultMessage: '活动商品' }),
    holds: 'products',
    saves: true,
    adds: { text: $t({ defaultMessage: '新增商品' }), onPress: () => void addGoods(form, pick).catch(tellFailure) },
    body: (
      <GoodsLines
        lines={lines}
        isSelfCreate={isSelfCreate}
        priceName={$t({ defaultMessage: '拼团价' })}
        endsGroup={(line) => isSelfCreate || line.product_id !== lines[lines.indexOf(line) + 1]?.product_id}
        open={(line) => void editLine(form, line)}
        remove={remove}
      />
    ),
  };
}
