import type { FormGroup } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import type { ActivityForm } from '#/trade/mall/activity/ActivityEditor';
import type { Activity } from '#/trade/mall/activity/activity';
import { pictureGroup } from '#/trade/mall/activity/pictureGroup';

/** The picture under which buyers find the activity. */
export const imageGroup = <Draft extends Activity>({
  record,
  isEditable,
  change,
}: ActivityForm<Draft>): FormGroup<Draft> =>
  pictureGroup(record, { title: $t({ defaultMessage: '活动图片' }), field: 'image', change, locked: !isEditable });
