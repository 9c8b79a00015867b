import type { FormGroup } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import type { Activity } from '#/trade/mall/activity/activity';
import { pictureGroup } from '#/trade/mall/activity/pictureGroup';

/** How an activity is shared. All of it can be changed while it runs. */
export const shareGroups = <Draft extends Activity>(
  record: Draft,
  change: (update: (held: Draft) => Draft) => void,
  locked: boolean,
): FormGroup<Draft>[] => [
  {
    rows: [
      {
        type: 'text',
        title: $t({ defaultMessage: '分享标题' }),
        placeholder: $t({ defaultMessage: '输入分享标题' }),
        value: record.title,
        follow: (_, text) => ({ title: text }) as Partial<Draft>,
        maxLength: 20,
      },
    ],
  },
  pictureGroup(record, { title: $t({ defaultMessage: '分享图片' }), field: 'image', change, locked }),
];
