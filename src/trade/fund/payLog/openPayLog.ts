import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Scanner } from '#/devices/scanner/Scanner';
import { getPayLog, getPayLogs, type PayLog } from '#/services/fund/trelixPayLogService';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { existing } from '#/trade/fund/moneyRecord';
import type { OfferedMerchants } from '#/trade/fund/payLog/merchants';

/** Finds the latest payments that contain a text, of any time and merchant. */
const findByKey = (key: string, limit: number, sub_app_ids?: (number | string)[]) =>
  getPayLogs({ offset: 0, limit, key, realtime: true, sub_app_ids });

export const readPayLog = (id: string): Promise<PayLog> => existing(getPayLog(id));

/** Whether the merchant of a payment is one of the user's. */
export async function isOwnLog(id: string, { merchants, isAll }: OfferedMerchants): Promise<boolean> {
  if (isAll || !merchants.length) return isAll;
  // Other records may contain the text, too.
  const found = await findByKey(
    id,
    100,
    merchants.map(({ sub_app_id }) => sub_app_id),
  );
  return found.some(({ pay_id_str }) => pay_id_str === id);
}

export const openPayLog = async (id: string): Promise<void> =>
  navigate('fund/transactions/detail', { log: await readPayLog(id) });

/** Opens the payment with a scanned code. A payment to a merchant that isn't the user's can only be read. */
export async function openScannedLog(code: string, offered: OfferedMerchants): Promise<void> {
  const open = async () => {
    const [found] = await findByKey(code, 1);
    if (!found) throw new Error($t({ defaultMessage: '单据不存在' }));
    const id = found.pay_id_str;
    const [log, isOwn] = await Promise.all([readPayLog(id), isOwnLog(id, offered)]);
    return { log, isForeign: !isOwn };
  };
  try {
    const opened = await during($t({ defaultMessage: '请稍等' }), open());
    void Scanner.success();
    navigate('fund/transactions/detail', opened);
  } catch (error) {
    void Scanner.error();
    tellFailure(error);
  }
}
