import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { sum } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { branchLabel } from '#/trade/report/groups';
import { fetchReport, type ReportQuery, type ReportRecord } from '#/trade/report/reportService';

/** The deliveries that a branch has received. */
export interface BranchDeliveries {
  branchNum: number;
  name: string;
  orders: { orderFid: string; money: string; share: string }[];
  total: string;
}

/** Returns every delivery with its share of the branch's total. The branches are sorted by number. */
export function deliveriesByBranch(rows: readonly ReportRecord[]): BranchDeliveries[] {
  return [...groupBy(rows, ({ branchNum }) => Number(branchNum))]
    .sort(([one], [other]) => one - other)
    .map(([branchNum, own]) => {
      const total = sum(own.map(({ totalMoney }) => totalMoney));
      const share = (money: unknown) => (total ? `${formatNumberWithCommas((Number(money) / total) * 100)}%` : '--%');
      return {
        branchNum,
        name: branchLabel(own[0]!.branchName, own[0]!),
        orders: own.map(({ orderFid, totalMoney }) => ({
          orderFid: String(orderFid),
          money: String(formatNumberWithCommas(totalMoney)),
          share: share(totalMoney),
        })),
        total: String(formatNumberWithCommas(total)),
      };
    });
}

export async function loadBranchDeliveries({ start, end, branches }: ReportQuery): Promise<BranchDeliveries[]> {
  const { rows } = await fetchReport(
    'receiveFrequentReport',
    { start, end, branchNums: branches.map(({ branchNum }) => branchNum) },
    {
      fields: [
        ['branchNum', 0],
        ['orderFid', ''],
        ['branchCode', ''],
        ['branchName', ''],
        ['totalMoney', 0],
      ],
      autoVisible: false,
    },
  );
  return deliveriesByBranch(rows);
}
