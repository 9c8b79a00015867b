import type { FormGroup } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import type { ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import type { Activity } from '#/trade/mall/activity/activity';
import { SingleMedia } from '#/trade/mall/media/MediaSlot';

/** The picture under which buyers find the activity. */
export const imageGroup = <Draft extends Activity>({
  record,
  isEditable,
  change,
}: ActivityForm<Draft>): FormGroup<Draft> => ({
  title: $t({ defaultMessage: '活动图片' }),
  rows: [],
  below: (
    <SingleMedia
      value={record.image}
      locked={!isEditable}
      onChange={(update) => change((held) => ({ ...held, image: update(held.image) }))}
    />
  ),
});
