import { answers, checkBranch, takes } from '../../area';
import { complete } from '../../documentFields';
import { documentKind } from '../../documentKind';
import type { Fields } from '../../documents';
import type { KnownFields } from '../../fields';
import type { KindDeclaration } from '../../kinds';
import { wireNames } from '../../wireNames';
import type { World } from '../../world';

export const CASH = { accountBankNum: 1, accountBankName: '现金', accountBankNo: '', accountBankBank: '' };
export const BANK = {
  accountBankNum: 2,
  accountBankName: '基本户',
  accountBankNo: '6222020000001234567',
  accountBankBank: '工商银行人民路支行',
};
export const branchAccounts = [
  { ...CASH, accountBankBalance: 3200 },
  { ...BANK, accountBankBalance: 86_500.5 },
];

/** The key under which the changes of an account since the start are stored. */
const changeOf = (branchNum: number, accountBankNum: number): string => `accountBank/${branchNum}/${accountBankNum}`;
export const changeAt = ({ kept }: World, branchNum: number, accountBankNum: number): number =>
  (kept.get(changeOf(branchNum, accountBankNum)) as number | undefined) ?? 0;
/** Adds money to an account of a branch, or takes it out when negative. */
export const moveAt = (world: World, branchNum: number, accountBankNum: number, money: number): void =>
  void world.kept.set(changeOf(branchNum, accountBankNum), changeAt(world, branchNum, accountBankNum) + money);

const WRITTEN = { orderCreator: '', orderCreateTime: '', orderAuditor: '', orderAuditTime: '' };

interface MoneyRecord extends Omit<KindDeclaration, 'trade' | 'fields'> {
  /** The fields of a record, as it is read and sent. A save may also ask for the audit. */
  fields: KnownFields;
  auditFlag?: string;
  /** Adds calculated fields to the answer. */
  read?: (record: Fields, world: World) => Fields;
  /** Changes other records after the audit. */
  onAudit?: (record: Fields, world: World) => void;
}

/** Declares a kind of money record, which has no lines of goods. */
export function moneyRecord(
  name: string,
  { fields, auditFlag = 'auditFlag', read = (record) => record, onAudit, ...declared }: MoneyRecord,
) {
  const steps = documentKind(name, {
    states: { making: [1, '制单'], audited: [2, '审核'], void: [5, '作废'] },
    trade: 'Purchase',
    ...declared,
    header: (...of) => ({ ...declared.header(...of), details: [] }),
  });
  const { toWire, fromWire } = wireNames(declared.wire);
  const number = declared.wire?.names?.orderFid ?? 'orderFid';
  /** The back office sets who made and audited a record, and when. */
  const written = new Set(Object.keys(toWire(WRITTEN)));
  const names = fields.flatMap((field) => (typeof field === 'string' ? field : Object.keys(field)));
  const shown = (record: Fields, world: World): Fields =>
    read(Object.fromEntries(names.map((field) => [field, record[field]])), world);

  return {
    find: Object.assign(
      (...[incoming, world]: Parameters<typeof steps.find>) =>
        steps.find(incoming, world).map((record) => shown(record, world)),
      { fields: steps.find.fields },
    ),
    read: Object.assign(
      (...[incoming, world]: Parameters<typeof steps.read>) => shown(steps.read(incoming, world), world),
      { fields: steps.read.fields },
    ),
    save: takes([...fields, auditFlag], ({ body, account }, world) => {
      const { [auditFlag]: audits, [number]: sentNumber, state: _, ...sent } = body as Fields;
      const id = sentNumber ? String(sentNumber) : undefined;
      const own = Object.fromEntries(Object.entries(sent).filter(([field]) => !written.has(field)));
      const documents = world.documents(name);
      checkBranch(account, ...declared.branches.map((field) => (id ? documents.read(id) : own)[field]));
      const auditor = audits ? account.name : undefined;
      // Seeded documents have an `orderMemo`, which would hide the new one.
      const { orderMemo = '' } = fromWire(own);
      const saved = toWire(
        documents.save({ ...complete(own, world), orderMemo }, { id, creator: account.name, auditor }),
      );
      if (auditor) onAudit?.(saved, world);
      return shown(saved, world);
    }),
    remove: steps.remove,
  };
}

/** Makes a save answer with the number alone. */
export const numberOnly = (save: ReturnType<typeof moneyRecord>['save']) =>
  answers(save, ({ preSettlementNo }) => ({ preSettlementNo }));
