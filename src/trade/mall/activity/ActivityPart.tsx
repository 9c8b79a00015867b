import type { ComponentProps } from 'react';
import { FormSection } from '#/components/form/FormSection';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type Activity, isOver } from '#/trade/mall/activity/activity';
import type { PartParams } from '#/trade/mall/activity/editPart';

type Section<Draft extends Activity> = ComponentProps<typeof FormSection<Draft>>;
type Groups<Draft extends Activity> = Section<Draft>['groups'];

export interface PartLook<Draft extends Activity> extends Pick<Section<Draft>, 'action' | 'check'> {
  /** `locked` is for what isn't a row. */
  groups: (...args: [...Parameters<Groups<Draft>>, locked: boolean]) => ReturnType<Groups<Draft>>;
  /** Whether nothing of it can be changed any more; once the activity is over unless given. */
  isFixed?: (activity: Draft) => boolean;
}

/** The screen for a part of an activity, such as "高级设置". */
export function ActivityPart<Draft extends Activity>(props: ScreenProps<PartParams<Draft>> & PartLook<Draft>) {
  const { navigation, route, groups, isFixed = isOver, action = $t({ defaultMessage: '保存' }), check } = props;
  const { valueData, readOnly, onChange } = route.params;
  const locked = readOnly || isFixed(valueData);
  return (
    <FormSection
      navigation={navigation}
      value={valueData}
      onChange={onChange}
      readOnly={locked}
      action={action}
      groups={(held, change) => groups(held, change, locked)}
      check={check}
    />
  );
}
