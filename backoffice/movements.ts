import type { FundAccount, FundWithdrawal } from '#/services/fund/fundAccountService';
import { cents } from './amounts';
import type { World } from './world';

/** Money that came into a fund account or left it, in fen. */
export interface Movement {
  no: string;
  kind: '转账' | '提现';
  isIn: boolean;
  fen: number;
  /** The balance of the account after the movement. */
  balance: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  at: string;
}

/** A stored movement. Its balance is calculated from later movements. */
export type Moved = Omit<Movement, 'balance'> & { account: string };

const fenOf = (yuan = 0): number => Math.round(yuan * 100);

/** Adds money to an account, or takes it out when negative. */
export function moveMoney(world: World, account: FundAccount, yuan: number, kind: Movement['kind']): void {
  account.total_amount = cents((account.total_amount ?? 0) + yuan);
  world.movements.unshift({
    account: account.id,
    no: `${account.id.slice(-2)}${world.issue()}`,
    kind,
    isIn: yuan > 0,
    fen: fenOf(Math.abs(yuan)),
    at: world.time(),
  });
}

/** Returns the movement of a seeded withdrawal. */
export const withdrawn = ({
  account_id,
  request_id,
  amount,
  operate_at,
}: FundWithdrawal & { account_id: string }): Moved => ({
  account: account_id,
  no: request_id ?? '',
  kind: '提现',
  isIn: false,
  fen: fenOf(amount),
  at: operate_at ?? '',
});

const PER_DAY = 24;
const received = (place: number): number => place * 1050 + (place % 7) * 33;

/** The movements of a usual day. Every three hours two payments arrive and are paid out, which keeps the balance. */
function usualOn(day: string): Omit<Movement, 'no'>[] {
  let balance = 0;
  return Array.from({ length: PER_DAY }, (_, i) => {
    const step = i % 3;
    const isIn = step < 2;
    const fen = isIn ? received(i + 1) : balance;
    balance += isIn ? fen : -fen;
    const at = `${day} ${String(i - step).padStart(2, '0')}:0${step * 2 + 1}:05`;
    return { kind: isIn ? '转账' : '提现', isIn, fen, balance, at };
  });
}

/** Returns the movements of a day until now, the last one first. */
export function movementsOn(
  { movements, time }: World,
  { id, enable, total_amount }: FundAccount,
  day: string,
): Movement[] {
  let held = fenOf(total_amount);
  const own = movements
    .filter(({ account }) => account === id)
    .map((each) => {
      const balance = held;
      held -= each.isIn ? each.fen : -each.fen;
      return { ...each, balance };
    });
  const heldAt = (moment: string) => own.find(({ at }) => at <= moment)?.balance ?? held;
  // Until its payout a round would leave the account with more than it holds.
  const isOver = ({ at }: Pick<Movement, 'at'>) => `${at.slice(0, 14)}05:05` <= time();
  const usual = (enable ? usualOn(day) : []).filter(isOver).map((each, i) => ({
    ...each,
    no: `${id.slice(-2)}${day.replaceAll('-', '')}${String(i + 1).padStart(3, '0')}`,
    balance: heldAt(each.at) + each.balance,
  }));
  return [...usual.reverse(), ...own.filter(({ at }) => at.startsWith(day))].sort((one, other) =>
    other.at.localeCompare(one.at),
  );
}
