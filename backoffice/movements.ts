import type { FundAccount } from '#/services/fund/fundAccountService';
import { cents } from './amounts';
import type { World } from './world';

/** Money that came into a fund account or left it, in fen. */
export interface Movement {
  no: string;
  kind: '转账' | '提现';
  isIn: boolean;
  fen: number;
  /** Of the account, after it. */
  balance: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  at: string;
}

const fenOf = (yuan = 0): number => Math.round(yuan * 100);

/** Takes money out of an account. */
export function takeFrom(world: World, account: FundAccount, yuan: number, kind: Movement['kind']): void {
  account.total_amount = cents((account.total_amount ?? 0) - yuan);
  world.movements.unshift({
    account: account.id,
    no: `${account.id.slice(-2)}${world.issue()}`,
    kind,
    isIn: false,
    fen: fenOf(yuan),
    balance: fenOf(account.total_amount),
    at: world.time(),
  });
}

const PER_DAY = 24;
const received = (place: number): number => place * 1050 + (place % 7) * 33;

/** Every three hours two payments come in and are paid out together, so that the account holds what it held before. */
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

/** What has moved on a day until now, the last one first. */
export function movementsOn(
  { movements, time }: World,
  { id, enable, total_amount }: FundAccount,
  day: string,
): Movement[] {
  const own = movements.filter(({ account }) => account === id);
  const heldAt = (at: string) =>
    own.reduce((held, each) => (each.at > at ? held + each.fen : held), fenOf(total_amount));
  const usual = (enable ? usualOn(day) : [])
    .filter(({ at }) => at <= time())
    .map((each, i) => ({
      ...each,
      no: `${id.slice(-2)}${day.replaceAll('-', '')}${String(i + 1).padStart(3, '0')}`,
      balance: heldAt(each.at) + each.balance,
    }));
  return [...usual.reverse(), ...own.filter(({ at }) => at.startsWith(day))].sort((one, other) =>
    other.at.localeCompare(one.at),
  );
}
