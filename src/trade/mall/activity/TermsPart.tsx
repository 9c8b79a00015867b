import type { ComponentProps } from 'react';
import { FormSection } from '#/components/form/FormSection';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type Activity, hasBegun } from '#/trade/mall/activity/activity';
import type { ItemParams } from '#/trade/mall/activity/editPart';

type Section<Draft extends Activity> = ComponentProps<typeof FormSection<Draft>>;
type Groups<Draft extends Activity> = Section<Draft>['groups'];

interface Props<Draft extends Activity> extends ScreenProps<ItemParams<Draft>>, Pick<Section<Draft>, 'check'> {
  /** `locked` is for what isn't a row. */
  groups: (...args: [...Parameters<Groups<Draft>>, locked: boolean]) => ReturnType<Groups<Draft>>;
}

/** The screen for a part of an activity that is fixed once it has begun, such as what members pay less. */
export function TermsPart<Draft extends Activity>({ navigation, route: { params }, groups, check }: Props<Draft>) {
  const { item, readOnly, onChange } = params;
  const locked = readOnly || hasBegun(item);
  return (
    <FormSection
      navigation={navigation}
      value={item}
      onChange={onChange}
      readOnly={locked}
      action={$t({ defaultMessage: '确定' })}
      groups={(held, change) => groups(held, change, locked)}
      check={check}
    />
  );
}
