import { Tag } from '#/components/text/Tag';
import { $t } from '#/services/text/intl';

/** Marks an order that was booked for later. */
export const AppointmentTag = () => <Tag type="gift">{$t({ defaultMessage: '预' })}</Tag>;
