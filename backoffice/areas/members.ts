import { type Account, area, Refusal, takes } from '../area';
import type { Sales } from '../seed/sales';
import { tableReport } from '../tableReport';
import type { World } from '../world';

const cents = (money: number): number => Math.round(money * 100) / 100;
/** A part of what members have paid. It isn't rounded to the cent, so that rows add up to their total. */
const paid =
  (factor: number) =>
  ({ memberMoney }: Sales): number =>
    Math.round(memberMoney * factor * 10_000) / 10_000;
const cards =
  (factor: number) =>
  ({ newCardCount }: Sales): number =>
    newCardCount * factor;

const figures = {
  newCardNum: cards(1),
  depositCustNum: cards(2),
  consumeMoney: paid(0.5),
  consumeCapitalMoney: paid(0.4),
  consumePresentMoney: paid(0.1),
  depositCash: paid(0.6),
  onlineCRMDepositCash: paid(0.2),
  depositMoney: paid(0.7),
  onlineCRMDepositMoney: paid(0.25),
  returnCardCount: cards(0),
  changeEleCardCount: cards(3),
  changeDepositMoney: paid(0.01),
  changeConsumeMoney: paid(0.008),
};

/** What members put on their cards and pay with them. */
export const memberAnalysis = tableReport({
  figures,
  goals: Object.keys(figures),
  filters: ['isICCardOnline'],
});

/** The branches that are asked about, by the ids of the user centre. Nobody learns of the members of others. */
export function branchesById({ branches }: World, { branchNums }: Account, ids: readonly number[]) {
  const asked = branches.filter(({ branchUserCenterId }) => ids.includes(branchUserCenterId));
  if (branchNums && asked.some(({ branchNum }) => !branchNums.includes(branchNum)))
    throw new Refusal('您没有该门店的权限', 403, 403);
  return asked;
}

/** The service that knows the members of the shops. */
export const members = area({
  prefix: '/dorvik/api/',
  payload: 'data',
  snake: true,
  calls: {
    'POST quorix.crm.business.statistic.card.sumbalance': takes(['branchIds'], ({ body, account }, world) => ({
      balanceMoney: cents(branchesById(world, account, body.branchIds).length * 31_234.5),
    })),
    'POST quorix.crm.business.statistic.customer.sumtotal': takes(['branchIds'], ({ body, account }, world) => ({
      customerCount: branchesById(world, account, body.branchIds).length * 812,
    })),
  },
});
