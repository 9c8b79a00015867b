import { amountsOf, byName, type NamedPair } from '#/screens/report/branch-operation-report/amounts';
import { askBoth, type RankingParams } from '#/screens/report/branch-operation-report/operationFigures';
import type { OperationPeriod } from '#/screens/report/branch-operation-report/operationPeriod';
import { COUPON_MONEY, receipts } from '#/screens/report/branch-operation-report/waysToPay';
import { branchLabel } from '#/trade/report/groups';

export interface RankedBranch extends Omit<NamedPair, 'name'> {
  branchNum: number;
  branchName: string;
  /** The name, or the outer name if the user prefers it. */
  label: string;
  branchCode: string;
}

const BRANCH = ['branchNum', 'branchName', 'outBranchName', 'branchCode'];

/** Returns the branches by a figure, largest first. The sum of all ways to pay includes coupons. */
export async function loadRanking(
  period: OperationPeriod,
  { report: { key, path }, query }: Omit<RankingParams, 'date'>,
): Promise<RankedBranch[]> {
  const hasCoupons = path === receipts().report && !query?.paymentType;
  const asked = [{ report: path, key, params: query, sort: key }, ...(hasCoupons ? [COUPON_MONEY] : [])];
  const replies = await Promise.all(
    asked.map(({ key: figure, ...question }) => askBoth(period, { ...question, names: BRANCH, figures: [figure] })),
  );
  const branches = new Map(replies.flat().flatMap(({ rows }) => rows.map((row) => [String(row.branchNum), row])));
  return byName(replies.map((reply, index) => amountsOf(reply, asked[index]!.key, ({ branchNum }) => branchNum)))
    .map(({ name, ...figures }) => {
      const { branchName, branchCode, ...row } = branches.get(name)!;
      return {
        branchNum: Number(name),
        branchName: String(branchName),
        label: branchLabel(branchName, row),
        branchCode: String(branchCode),
        ...figures,
      };
    })
    .sort((one, other) => other.current - one.current);
}
