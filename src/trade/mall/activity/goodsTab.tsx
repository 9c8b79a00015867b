import { FormFields, settleFields } from '#/components/form/FormFields';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { CollapseItem } from '#/components/page/CollapseItem';
import { NoData } from '#/components/page/NoData';
import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';
import type { ActivityTab } from '#/trade/mall/activity/ActivityEditor';
import { type Activity, goodsKey, isSameLine, nameOfLine } from '#/trade/mall/activity/activity';
import { type ListName, lineRows, linesIn, rowsOf } from '#/trade/mall/activity/activityFields';
import type { ActivityForm } from '#/trade/mall/activity/activityForm';
import { editGoods, editScope } from '#/trade/mall/activity/editGoods';
import { GoodsLines, type LineProps } from '#/trade/mall/activity/GoodsLines';
import type { Scoped } from '#/trade/mall/activity/goodsScope';
import { stockField } from '#/trade/mall/activity/lineFields';

export interface GoodsLook extends Pick<LineProps, 'priceOf'> {
  /** The screen for one line. */
  settings: RouteName;
  /** The name of the activity's price. */
  priceName: string;
  /** The text of the button that adds goods; "新增商品" unless given. */
  add?: string;
}

/** The tab for goods with a settings screen for each line. */
export function goodsTab<Draft extends Activity>(
  form: ActivityForm<Draft>,
  { settings, add = $t({ defaultMessage: '新增商品' }), ...look }: GoodsLook,
): ActivityTab<Draft> {
  const { pick, ...goods } = editGoods(form, { settings });
  return {
    title: $t({ defaultMessage: '活动商品' }),
    holds: 'products',
    saves: true,
    adds: { text: add, onPress: () => void pick() },
    body: <GoodsLines {...goods} {...look} />,
  };
}

/** The tab for goods whose prices and limits are typed in the list. */
export function lineFormsTab<Draft extends Activity>(
  form: ActivityForm<Draft>,
  title = $t({ defaultMessage: '活动商品' }),
  list: ListName = 'products',
): ActivityTab<Draft> {
  const { kind, opened, isEditable } = form;
  const { lines, pick, put, remove } = editGoods(form, { list });
  return {
    title,
    holds: list,
    adds: { text: $t({ defaultMessage: '新增商品' }), onPress: () => void pick() },
    // Bounds that come from a neighbouring field are left to the checks, which name the problem.
    settle: (held) => ({
      ...held,
      [list]: linesIn(held, list).map((line) =>
        settleFields(
          line,
          (draft) => [{ rows: rowsOf(stockField(draft, held)) }],
          linesIn(opened, list).find((each) => isSameLine(each, line)),
        ),
      ),
    }),
    body: (
      <VirtualList
        data={lines}
        keyExtractor={goodsKey}
        extraData={[isEditable]}
        ListEmptyComponent={<NoData text={$t({ defaultMessage: '还没有商品' })} />}
        renderItem={({ item }) => (
          <SwipeRow onRemove={remove(item)}>
            <CollapseItem title={nameOfLine(item)} defaultActive>
              <FormFields
                draft={item}
                onChange={(update) => put((held) => held.map((each) => (isSameLine(each, item) ? update(each) : each)))}
                groups={[{ rows: lineRows(kind, form, list, item) }]}
                readOnly={!isEditable}
              />
            </CollapseItem>
          </SwipeRow>
        )}
      />
    ),
  };
}

/** The tab for included or excluded goods. Groups are chosen elsewhere. */
export function scopeTab<Draft extends Activity & Scoped>(form: ActivityForm<Draft>): ActivityTab<Draft> {
  const { type } = form.record.scope;
  const { pick, ...goods } = editScope(form);
  const title = $t({ defaultMessage: '活动商品' });
  if (type === 'GROUP') return { title, body: <NoData text={$t({ defaultMessage: '按商品分组参加活动' })} /> };
  const isExcept = type === 'ALL';
  return {
    holds: 'scope',
    title: isExcept ? $t({ defaultMessage: '例外商品' }) : title,
    body: <GoodsLines {...goods} />,
    adds: {
      text: isExcept ? $t({ defaultMessage: '新增例外商品' }) : $t({ defaultMessage: '新增商品' }),
      onPress: () => void pick(),
    },
  };
}
