import { FormFields, settleFields } from '#/components/form/FormFields';
import type { FormRow } from '#/components/form/formRows';
import { SwipeRow } from '#/components/list/SwipeRow';
import { VirtualList } from '#/components/list/VirtualList';
import { CollapseItem } from '#/components/page/CollapseItem';
import { NoData } from '#/components/page/NoData';
import { $t } from '#/services/text/intl';
import type { ActivityForm, ActivityTab } from '#/trade/mall/activity/ActivityEditor';
import type { Activity, ActivityGoods } from '#/trade/mall/activity/activity';
import { activityGoodsKey } from '#/trade/mall/activity/GoodsLines';
import { pickLines } from '#/trade/mall/activity/goodsTab';
import { stockRow } from '#/trade/mall/activity/lineRows';

/** Activities have one list of goods or two. */
type LineField = 'products' | 'accessory_products';
type WithLines<Line> = Activity & { [Field in LineField]?: Line[] };

interface Look<Line> {
  title: string;
  field: LineField;
  rows: (line: Line) => FormRow<Line>[];
  /** Completes a line that is new. */
  fresh?: (line: ActivityGoods) => Line;
  /** Lines that were taken out come back as they were opened. */
  remembers?: boolean;
  mayRemove: boolean;
}

const titleOf = ({ product_name, variant, variant_name }: ActivityGoods): string =>
  `${product_name}(${variant || variant_name || ''})`;

/** The tab of goods whose prices and limits are typed in the list itself. */
export function lineFormsTab<Draft extends WithLines<Line>, Line extends ActivityGoods = ActivityGoods>(
  { record, opened, isEditable, change }: ActivityForm<Draft>,
  { title, field, rows, fresh, remembers = false, mayRemove }: Look<Line>,
): ActivityTab<Draft> {
  const lines: Line[] = record[field] ?? [];
  const put = (update: (held: Line[]) => Line[]) => change((held) => ({ ...held, [field]: update(held[field] ?? []) }));
  const edit = (line: Line) => (update: (held: Line) => Line) =>
    put((held) => held.map((each) => (activityGoodsKey(each) === activityGoodsKey(line) ? update(each) : each)));
  const add = async () => {
    const chosen = await pickLines(lines, remembers ? opened[field] : [], fresh);
    if (chosen) put(() => chosen as Line[]);
  };
  const remove = (line: Line) => () =>
    put((held) => held.filter((each) => activityGoodsKey(each) !== activityGoodsKey(line)));
  return {
    title,
    adds: { text: $t({ defaultMessage: '新增商品' }), onPress: () => void add() },
    // Other bounds come from a neighbouring field, and the checks name them.
    settle: (held) => ({
      ...held,
      [field]: held[field]?.map((line) => {
        const before = opened[field]?.find((each) => activityGoodsKey(each) === activityGoodsKey(line));
        return settleFields<ActivityGoods>(line, (draft) => [{ rows: [stockRow(draft, held)] }], before) as Line;
      }),
    }),
    body: (
      <VirtualList
        data={lines}
        keyExtractor={activityGoodsKey}
        keyboardShouldPersistTaps="handled"
        extraData={[isEditable, mayRemove]}
        ListEmptyComponent={<NoData text={$t({ defaultMessage: '还没有商品' })} />}
        renderItem={({ item }) => (
          <SwipeRow onRemove={isEditable && mayRemove ? remove(item) : undefined}>
            <CollapseItem title={titleOf(item)} defaultActive>
              <FormFields draft={item} onChange={edit(item)} groups={[{ rows: rows(item) }]} readOnly={!isEditable} />
            </CollapseItem>
          </SwipeRow>
        )}
      />
    ),
  };
}
