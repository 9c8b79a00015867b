import { getRelateData } from '#/services/fund/fundFlowService';
import { navigate } from '#/services/navigation/rootNavigation';
import type { FlowRecord } from '#/trade/fund/flow/flow';

/** Opens the details of a flow, with the documents that the fund server has booked for it. */
export async function openFlow(record: FlowRecord): Promise<void> {
  const number = 'citic' in record ? record.citic.transaction_no : record.usual.flow_no || record.usual.transaction_no;
  const detail = (number && (await getRelateData(number))) || {};
  if ('citic' in record) navigate('fund/accounts-record/citic-detail', { res: { item: record.citic, detail } });
  else navigate('fund/accounts-record/detail', { res: { item: record.usual, detail } });
}
