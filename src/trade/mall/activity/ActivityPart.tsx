import type { ComponentProps } from 'react';
import { FormSection } from '#/components/form/FormSection';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type Activity, isOver } from '#/trade/mall/activity/activity';
import type { PartParams } from '#/trade/mall/activity/editPart';

interface Props<Draft extends Activity> extends ScreenProps<PartParams<Draft>> {
  groups: ComponentProps<typeof FormSection<Draft>>['groups'];
}

/** The screen for a part of an activity, such as "高级设置". */
export const ActivityPart = <Draft extends Activity>({ navigation, route: { params }, groups }: Props<Draft>) => (
  <FormSection
    navigation={navigation}
    value={params.valueData}
    onChange={params.onChange}
    readOnly={params.readOnly || isOver(params.valueData)}
    action={$t({ defaultMessage: '保存' })}
    groups={groups}
  />
);
