import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Scanner } from '#/devices/scanner/Scanner';
import { getPayLog, getPayLogs, type PayLog } from '#/services/fund/trelixPayLogService';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { existing } from '#/trade/fund/moneyRecord';
import type { OfferedMerchants } from '#/trade/fund/payLog/merchants';

/** The last record in which the service finds the text, whenever and wherever it was paid. */
const findByKey = (key: string, sub_app_ids?: (number | string)[]) =>
  getPayLogs({ offset: 0, limit: 1, key, realtime: true, sub_app_ids });

export const readPayLog = (id: string): Promise<PayLog> => existing(getPayLog(id));

export const openPayLog = async (id: string): Promise<void> =>
  navigate('fund/transactions/detail', { log: await readPayLog(id) });

/** Opens the payment that a scanned code belongs to. One of a shop that isn't the user's can be read, and no more. */
export async function openScannedLog(code: string, { merchants, isAll }: OfferedMerchants): Promise<void> {
  const open = async () => {
    const [found] = await findByKey(code);
    if (!found) throw new Error($t({ defaultMessage: '单据不存在' }));
    const ids = merchants.map(({ sub_app_id }) => sub_app_id);
    const [log, own] = await Promise.all([
      readPayLog(found.pay_id_str),
      isAll ? [found] : ids.length ? findByKey(code, ids) : [],
    ]);
    return { log, isForeign: !own.some(({ pay_id_str }) => pay_id_str === found.pay_id_str) };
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
