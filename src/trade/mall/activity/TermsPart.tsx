import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart, type PartLook } from '#/trade/mall/activity/ActivityPart';
import { type Activity, hasBegun } from '#/trade/mall/activity/activity';
import type { ItemParams } from '#/trade/mall/activity/editPart';

type Props<Draft extends Activity> = ScreenProps<ItemParams<Draft>> & Pick<PartLook<Draft>, 'groups' | 'check'>;

/** The screen for a part of an activity that is fixed once it has begun, such as what members pay less. */
export function TermsPart<Draft extends Activity>({ route, ...screen }: Props<Draft>) {
  const { item, ...params } = route.params;
  return (
    <ActivityPart
      {...screen}
      route={{ ...route, params: { ...params, valueData: item } }}
      action={$t({ defaultMessage: '确定' })}
      isFixed={hasBegun}
    />
  );
}
