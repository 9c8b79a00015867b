import { choose, confirm } from '#/components/overlay/ask';
import { tellFailure } from '#/components/overlay/tellFailure';
import { groupBy } from '#/services/platform/groupBy';
import { $t } from '#/services/text/intl';
import type { ActivityForm, ActivityTab } from '#/trade/mall/activity/ActivityEditor';
import { isRunning } from '#/trade/mall/activity/activity';
import { editPart } from '#/trade/mall/activity/editPart';
import { GoodsLines } from '#/trade/mall/activity/GoodsLines';
import { pickLines } from '#/trade/mall/activity/goodsTab';
import {
  type GroupPurchase,
  type GroupPurchaseGoods,
  hasOwnGoods,
  newLine,
  newOwnLine,
  readgrouppurchaseSetting,
  withProducts,
} from '#/trade/mall/group/groupPurchase';

type Form = ActivityForm<GroupPurchase>;

/** Lines of the same goods stand together, where the first of them is. */
const inGroups = (lines: readonly GroupPurchaseGoods[]): GroupPurchaseGoods[] =>
  [...groupBy(lines, ({ product_id }) => product_id).values()].flat();

const put = ({ change }: Form, update: (held: GroupPurchaseGoods[]) => GroupPurchaseGoods[]) =>
  change((held) => ({ ...held, ...withProducts(held, update(held.products ?? [])) }));

async function editLine({ record, isEditable, change }: Form, productIndex: number, fresh?: GroupPurchaseGoods) {
  const isSelfCreate = !!fresh || hasOwnGoods(record);
  const edited = await editPart('zorvane/zorvane-grouppurchase-promotion/good-setting', record, {
    readOnly: !isEditable,
    more: { productIndex, variantGood: fresh ?? record.products?.[productIndex], autoCreate: !!fresh, isSelfCreate },
  });
  if (edited) change((held) => ({ ...held, ...edited(held) }));
}

async function pickGoods(form: Form) {
  const { record, opened } = form;
  const closed = isRunning(record) ? record.deleted_variant_ids : [];
  const chosen = await pickLines(record.products ?? [], opened.products, newLine, closed);
  if (chosen) put(form, () => chosen);
}

/** The goods of a new activity come from the library, or belong to it alone where the mall allows that. */
async function addGoods(form: Form) {
  const { id, products = [] } = form.record;
  const own = hasOwnGoods(form.record) ? products[0] : undefined;
  if (own) return editLine(form, products.length, newOwnLine(own));
  const offered = id || products.length ? undefined : (await readgrouppurchaseSetting())?.self_create_product;
  if (!offered) return pickGoods(form);
  const source = await choose($t({ defaultMessage: '新增商品' }), [
    { label: $t({ defaultMessage: '从商品库选择' }), value: 'library' },
    { label: $t({ defaultMessage: '自建商品' }), value: 'own' },
  ]);
  if (source === 'own') return editLine(form, 0, newOwnLine(offered));
  return source && pickGoods(form);
}

/** A variant that leaves a running activity can't come back. */
async function takeOut(form: Form, line: GroupPurchaseGoods) {
  const question = $t({
    defaultMessage: '商品规格删除后不允许再添加到该活动，请确定该规格不再参加活动后再删除商品',
  });
  if (isRunning(form.record) && !(await confirm(question))) return;
  put(form, (held) => held.filter((each) => each !== line));
}

/** The goods of a group purchase. */
export function purchaseGoodsTab(form: Form): ActivityTab<GroupPurchase> {
  const { record, isEditable } = form;
  const { products = [] } = record;
  const isSelfCreate = hasOwnGoods(record);
  const lines = isSelfCreate ? products : inGroups(products);
  return {
    title: $t({ defaultMessage: '活动商品' }),
    saves: true,
    adds: { text: $t({ defaultMessage: '新增商品' }), onPress: () => void addGoods(form).catch(tellFailure) },
    body: (
      <GoodsLines
        lines={lines}
        isSelfCreate={isSelfCreate}
        priceName={$t({ defaultMessage: '拼团价' })}
        endsGroup={(line) => isSelfCreate || line.product_id !== lines[lines.indexOf(line) + 1]?.product_id}
        onPress={(place) => void editLine(form, products.indexOf(lines[place]!))}
        onRemove={isEditable ? (line) => void takeOut(form, line) : undefined}
      />
    ),
  };
}
