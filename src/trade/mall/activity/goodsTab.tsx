import { NoData } from '#/components/page/NoData';
import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';
import type { ActivityForm, ActivityTab } from '#/trade/mall/activity/ActivityEditor';
import { type Activity, type ActivityGoods, mergePicked } from '#/trade/mall/activity/activity';
import { editPart } from '#/trade/mall/activity/editPart';
import { GoodsLines } from '#/trade/mall/activity/GoodsLines';
import { linesIn, type Scoped, withLines } from '#/trade/mall/activity/goodsScope';
import { pickPromotionGoods } from '#/trade/mall/goods/promotionGoods';

export interface GoodsLook {
  /** The screen for one line. */
  line: RouteName;
  /** What the price of the activity is called. */
  priceName: string;
  /** What the search looks at; the name that is shown unless given. */
  nameOf?: (line: ActivityGoods) => string;
  /** Completes a line that is new. */
  fresh?: (line: ActivityGoods) => ActivityGoods;
  /** Lines can be taken out; whenever the form can be edited unless given. */
  mayRemove?: boolean;
}

/** Lets the user tick goods, for a list that holds `held`. What was set for those of `known` stays. */
export async function pickLines(
  held: readonly ActivityGoods[],
  known: readonly ActivityGoods[] = [],
  fresh?: (line: ActivityGoods) => ActivityGoods,
  disabledIds?: readonly number[],
): Promise<ActivityGoods[] | undefined> {
  const chosen = await pickPromotionGoods<ActivityGoods>({ value: held, disabledIds });
  return chosen && mergePicked(chosen, [...held, ...known], fresh);
}

/** Opens the screen for one of its lines. */
export async function openActivityLine<Draft extends Activity>(
  { record, isEditable, change }: Pick<ActivityForm<Draft>, 'record' | 'isEditable' | 'change'>,
  settings: RouteName,
  index: number,
): Promise<void> {
  const edited = await editPart(settings, record, { index, readOnly: !isEditable });
  if (edited) change((held) => ({ ...held, ...edited(held) }));
}

/** The tab of the goods that an activity sells at prices of its own. */
export function goodsTab<Draft extends Activity>(
  form: ActivityForm<Draft>,
  { line: settings, fresh, mayRemove = true, ...look }: GoodsLook,
): ActivityTab<Draft> {
  const { record, opened, isEditable, change } = form;
  const { products = [] } = record;
  const put = (update: (held: ActivityGoods[]) => ActivityGoods[]) =>
    change((held) => ({ ...held, products: update(held.products ?? []) }));
  const add = async () => {
    const chosen = await pickLines(products, opened.products, fresh);
    if (chosen) put(() => chosen);
  };
  return {
    title: $t({ defaultMessage: '活动商品' }),
    saves: true,
    adds: { text: $t({ defaultMessage: '新增商品' }), onPress: () => void add() },
    body: (
      <GoodsLines
        {...look}
        lines={products}
        onPress={(place) => void openActivityLine(form, settings, place)}
        onRemove={isEditable && mayRemove ? (line) => put((held) => held.filter((each) => each !== line)) : undefined}
      />
    ),
  };
}

/** The tab of the goods that take part, or that don't. Groups have none. */
export function scopeTab<Draft extends Activity & Scoped>({
  record: { scope },
  isEditable,
  change,
}: ActivityForm<Draft>): ActivityTab<Draft> {
  const put = (lines: readonly ActivityGoods[]) => change((held) => ({ ...held, scope: withLines(held.scope, lines) }));
  const add = async () => {
    const chosen = await pickLines(linesIn(scope));
    if (chosen) put(chosen);
  };
  const isExcept = scope.type === 'ALL';
  return {
    title: isExcept ? $t({ defaultMessage: '例外商品' }) : $t({ defaultMessage: '活动商品' }),
    body:
      scope.type === 'GROUP' ? (
        <NoData text={$t({ defaultMessage: '按商品分组参加活动' })} />
      ) : (
        <GoodsLines
          lines={linesIn(scope)}
          onRemove={isEditable ? (line) => put(linesIn(scope).filter((each) => each !== line)) : undefined}
        />
      ),
    adds:
      scope.type === 'GROUP'
        ? undefined
        : {
            text: isExcept ? $t({ defaultMessage: '新增例外商品' }) : $t({ defaultMessage: '新增商品' }),
            onPress: () => void add(),
          },
  };
}
