import { FormSection } from '#/components/form/FormSection';
import type { FormGroup, FormRow } from '#/components/form/formRows';
import { confirm } from '#/components/overlay/ask';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, isOver } from '#/trade/mall/activity/activity';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { MediaSlot } from '#/trade/mall/media/MediaSlot';
import { asMedia } from '#/trade/mall/media/uploads';

export interface LineParams<Draft extends Activity> extends PartParams<Draft> {
  /** Which of its lines. */
  index: number;
}

/** The lines of a kind of activity. */
type LineOf<Draft extends Activity> = NonNullable<Draft['products']>[number];

interface Props<Draft extends Activity> extends ScreenProps<LineParams<Draft>> {
  rows: (line: LineOf<Draft>, activity: Draft) => readonly (FormRow<LineOf<Draft>> | false)[];
  /** Buyers may see another name and other pictures; false unless given. */
  isRenamed?: boolean;
  /** A text keeps the screen open, and is shown. */
  check?: (line: LineOf<Draft>, activity: Draft) => string | undefined;
  /** The line can be taken out here; false unless given. */
  isRemovable?: (activity: Draft) => boolean;
  /** What the change means for the other lines. */
  follow?: (products: readonly LineOf<Draft>[], edited: LineOf<Draft>, before: LineOf<Draft>) => LineOf<Draft>[];
}

const MOST_PICTURES = 3;

/** What buyers see in the place of the names and pictures of the library. */
const shownAs = <Line extends ActivityGoods>(
  { show_images, show_name }: Line,
  locked: boolean,
  change: (update: (held: Line) => Line) => void,
): FormGroup<Line>[] => [
  {
    rows: [
      {
        type: 'text',
        title: $t({ defaultMessage: '商品名称' }),
        placeholder: $t({ defaultMessage: '输入商品名称' }),
        maxLength: 100,
        selectsOnFocus: true,
        value: show_name,
        follow: (_, name) => ({ show_name: name }) as Partial<Line>,
      },
    ],
  },
  {
    title: $t({ defaultMessage: '活动商品图片' }),
    rows: [],
    below: (
      <MediaSlot
        value={(show_images ?? []).map(asMedia)}
        max={MOST_PICTURES}
        locked={locked}
        onChange={(update) =>
          change((held) => ({ ...held, show_images: update((held.show_images ?? []).map(asMedia)) }))
        }
      />
    ),
  },
];

/** The screen for one line of goods: its price, its stock, its limits. */
export function LineSettings<Draft extends Activity>(props: Props<Draft>) {
  const { navigation, route, rows, isRenamed = false, check, isRemovable, follow = (all) => [...all] } = props;
  const { valueData, index, readOnly, onChange } = route.params;
  const products: readonly LineOf<Draft>[] = valueData.products ?? [];
  const locked = readOnly || isOver(valueData);
  const titleOf = ({ product_name, variant_name }: ActivityGoods) =>
    product_name ? `${product_name}(${variant_name ?? ''})` : undefined;
  const remove = async () => {
    const question = $t({ defaultMessage: '请确认是否删除商品?' });
    if (!(await confirm(question, { title: $t({ defaultMessage: '删除' }) }))) return false;
    onChange({ ...valueData, products: products.filter((_, place) => place !== index) });
    return true;
  };
  return (
    <FormSection<LineOf<Draft>>
      navigation={navigation}
      value={products[index]!}
      readOnly={locked}
      action={$t({ defaultMessage: '保存' })}
      remove={!readOnly && isRemovable?.(valueData) ? remove : undefined}
      check={check && ((line) => check(line, valueData))}
      groups={(line, change) =>
        [...(isRenamed ? shownAs(line, locked, change) : []), { rows: rows(line, valueData) }].map((group, place) =>
          place ? group : { ...group, title: titleOf(line) },
        )
      }
      onChange={(edited) => {
        const changed = products.map((line, place) => (place === index ? edited : line));
        onChange({ ...valueData, products: follow(changed, edited, products[index]!) });
      }}
    />
  );
}
