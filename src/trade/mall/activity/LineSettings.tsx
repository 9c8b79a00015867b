import { FormSection } from '#/components/form/FormSection';
import type { FormRow } from '#/components/form/formRows';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type Activity, type ActivityGoods, isOver } from '#/trade/mall/activity/activity';
import type { PartParams } from '#/trade/mall/activity/editPart';

export interface LineParams<Draft extends Activity> extends PartParams<Draft> {
  /** Which of its lines. */
  index: number;
}

interface Props<Draft extends Activity> extends ScreenProps<LineParams<Draft>> {
  rows: (line: ActivityGoods, activity: Draft) => readonly (FormRow<ActivityGoods> | false)[];
}

/** The screen for one line of goods: its price, its stock, its limits. */
export function LineSettings<Draft extends Activity>({ navigation, route, rows }: Props<Draft>) {
  const { valueData, index, readOnly, onChange } = route.params;
  const { products = [] } = valueData;
  return (
    <FormSection
      navigation={navigation}
      value={products[index]!}
      readOnly={readOnly || isOver(valueData)}
      action={$t({ defaultMessage: '保存' })}
      groups={(line) => [{ title: `${line.product_name}(${line.variant_name ?? ''})`, rows: rows(line, valueData) }]}
      onChange={(edited) =>
        onChange({ ...valueData, products: products.map((line, place) => (place === index ? edited : line)) })
      }
    />
  );
}
