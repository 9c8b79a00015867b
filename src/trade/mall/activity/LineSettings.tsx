import { FormSection } from '#/components/form/FormSection';
import type { FormGroup, FormRow } from '#/components/form/formRows';
import { confirm } from '#/components/overlay/ask';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, isOver, nameOfLine } from '#/trade/mall/activity/activity';
import { type LineIn, lineRows, linesIn, type Table } from '#/trade/mall/activity/activityFields';
import { activityIn, type PartParams } from '#/trade/mall/activity/editPart';
import { MediaSlot } from '#/trade/mall/media/MediaSlot';
import { asMedia } from '#/trade/mall/media/uploads';

export type LineParams<Draft> = PartParams<Draft> & {
  /** The place of the line in its list. */
  index: number;
};

interface Props<Draft extends Activity, Line> extends ScreenProps<LineParams<Draft>> {
  kind: Table<Draft>;
  /** Buyers see another name and other pictures; false unless given. */
  isRenamed?: boolean;
  /** Returns why the screen must stay open. The text is shown. */
  check?: (line: Line, activity: Draft) => string | undefined;
  /** The line can be removed on this screen; false unless given. */
  isRemovable?: boolean;
  /** Returns all lines after one was edited, which may change others, too. */
  follow?: (products: readonly Line[], edited: Line, before: Line) => Line[];
}

const MOST_PICTURES = 3;

/** Pictures that buyers see instead of those of the library. */
const picturesGroup = <Line extends ActivityGoods>(
  { show_images }: Line,
  locked: boolean,
  change: (update: (held: Line) => Line) => void,
): FormGroup<Line> => ({
  title: $t({ defaultMessage: '活动商品图片' }),
  rows: [],
  below: (
    <MediaSlot
      value={(show_images ?? []).map(asMedia)}
      max={MOST_PICTURES}
      locked={locked}
      onChange={(update) => change((held) => ({ ...held, show_images: update((held.show_images ?? []).map(asMedia)) }))}
    />
  ),
});

/** The screen for one line of goods: its price, its stock, its limits. */
export function LineSettings<Draft extends Activity, Line extends ActivityGoods = LineIn<Draft, 'products'>>(
  props: Props<Draft, Line>,
) {
  const { navigation, route, kind, isRenamed, check, isRemovable, follow = (all) => [...all] } = props;
  const { index, readOnly = false, onChange } = route.params;
  const record = activityIn(route.params);
  const held = { record, opened: route.params.opened ?? record };
  const lines = linesIn(record, 'products') as readonly Line[];
  const locked = readOnly || isOver(record);
  const remove = async () => {
    const question = $t({ defaultMessage: '请确认是否删除商品?' });
    if (!(await confirm(question, { title: $t({ defaultMessage: '删除' }) }))) return false;
    onChange({ ...record, products: lines.filter((_, place) => place !== index) });
    return true;
  };
  return (
    <FormSection<Line>
      navigation={navigation}
      value={lines[index]!}
      readOnly={locked}
      action={$t({ defaultMessage: '保存' })}
      remove={!readOnly && isRemovable ? remove : undefined}
      check={check && ((line) => check(line, record))}
      groups={(line, change) => {
        const rows = lineRows(kind, held, 'products', line) as FormRow<Line>[];
        // The title changes while the name is typed, so the group needs a fixed name.
        const head = { name: 'line', title: nameOfLine(line) };
        return isRenamed
          ? [{ ...head, rows: rows.slice(0, 1) }, picturesGroup(line, locked, change), { rows: rows.slice(1) }]
          : [{ ...head, rows }];
      }}
      onChange={(edited) => {
        const changed = lines.map((line, place) => (place === index ? edited : line));
        onChange({ ...record, products: follow(changed, edited, lines[index]!) });
      }}
    />
  );
}
