import { type FormRow, picked } from '#/components/form/formRows';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { pickPeriod } from '#/components/picker/pickers';
import type { DateRange } from '#/services/dates/periods';
import { messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { openLate, sureAddress } from '#/services/platform/openAddress';
import { $t } from '#/services/text/intl';

/** Days between the first and the last one of a statement. */
const LONGEST = 31;

/** The row of a form that chooses the days of a statement. */
export const statementDays = <Wish extends DateRange>({ start, end }: DateRange): FormRow<Wish> => ({
  type: 'choice',
  title: $t({ defaultMessage: '审核日期' }),
  text: `${start}~${end}`,
  open: () => picked(pickPeriod({ start, end, timeSpan: LONGEST }), (_, range) => range as Partial<Wish>),
});

async function open(address: string): Promise<void> {
  // The device may have no app to show the file. The error isn't logged, as it contains the address.
  const isOpen = await openLate(address).catch(() => console.warn('A statement did not open.'));
  if (isOpen === false) navigate('common/share-result', { url: address });
}

/** Makes the server write a statement (对账单), and opens the file. */
export function useStatement<Query>(write: (query: Query) => Promise<string | undefined>): (query: Query) => void {
  const { run } = useRequest(async (query: Query) => sureAddress(await write(query)), {
    onSuccess: (address) => void open(address),
    onError: (error) => Modal.error($t({ defaultMessage: '导出失败 {message}' }, { message: messageOf(error) })),
  });
  return (query) => void run(query);
}
