import type { FormGroup } from '#/components/form/formRows';
import { $t } from '#/services/text/intl';
import type { Activity } from '#/trade/mall/activity/activity';
import { SingleMedia } from '#/trade/mall/media/MediaSlot';

/** How an activity is shared. All of it can be changed while it runs. */
export const shareGroups = <Draft extends Activity>(
  { title, image }: Draft,
  change: (update: (held: Draft) => Draft) => void,
  locked: boolean,
): FormGroup<Draft>[] => [
  {
    rows: [
      {
        type: 'text',
        title: $t({ defaultMessage: '分享标题' }),
        placeholder: $t({ defaultMessage: '输入分享标题' }),
        value: title,
        follow: (_, text) => ({ title: text }) as Partial<Draft>,
        maxLength: 20,
      },
    ],
  },
  {
    title: $t({ defaultMessage: '分享图片' }),
    rows: [],
    below: (
      <SingleMedia
        value={image}
        locked={locked}
        onChange={(update) => change((held) => ({ ...held, image: update(held.image) }))}
      />
    ),
  },
];
