import { alike } from '#/documents/alike';
import type { Fact } from '#/documents/DocumentRow';
import type { SliceOf } from '#/documents/documentStore';
import type { Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import { layOver, type Parts } from '#/services/documents/changes';
import type { ImageKind } from '#/services/documents/images';
import { yuanOrZero } from '#/services/fund/money';
import { type Paging, paging } from '#/services/http/paging';
import type { RouteName } from '#/services/navigation/routes';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { type MoneyState, readWithPictures, savesPictures } from '#/trade/fund/moneyRecord';

/** Money that is paid or received before the goods are settled: prepayments to suppliers, and advance receipts. */
export interface PreSettlement {
  /** Empty before it is saved. */
  preSettlementNo: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  preSettlementDate: string;
  /** 1 pending, 5 voided, any other audited. */
  state: { stateCode: number; stateName: string };
  branchNum: number;
  branchName: string;
  /** The company's account. Absent or 0 while none is chosen. */
  accountBankNum?: number;
  preSettlementPaid: number;
  preSettlementCreator?: string;
  preSettlementAuditor?: string;
  preSettlementAuditTime?: string;
}

const PENDING = 1;
export const isPreSettlementPending = ({ state }: Pick<PreSettlement, 'state'>): boolean => state.stateCode === PENDING;

/** The query that all their lists share. */
export interface PreSettlementQuery extends Paging {
  dateFrom: string;
  dateTo: string;
  dateType: '制单时间';
  /** 1 pending, 2 audited; absent for all. */
  stateCode?: number;
  accountBankNums?: number[];
  sortType: 'desc';
}

/** What differs between the kinds, for their lists, editors and saves. */
export interface PreSettlementKind<State extends MoneyState<PreSettlement>> {
  slice: SliceOf<State>;
  noun: () => string;
  /** The right to make, change and audit them. */
  right: string;
  list: RouteName;
  editor: RouteName;
  pictures: ImageKind;
  /** Further data that is stored with the pictures. */
  about?: Parameters<typeof savesPictures<State>>[1];
  madeAt: (record: State['record']) => string | undefined;
  /** Returns the supplier, client or branch. */
  partnerOf: (record: State['record']) => Fact;
  /** Fields that only make sense together: the partner, and what the money pays. */
  together: readonly (keyof State['record'] & string)[];
  /** Returns the first missing field, in the order of the rows. */
  missing: (record: State['record']) => string | false;
  save: (record: State['record'], audit: boolean) => Promise<{ preSettlementNo?: string } | undefined>;
  read: (preSettlementNo: string) => Promise<State['record']>;
  /** Declared with `once`. */
  remove: (named: Pick<PreSettlement, 'preSettlementNo'>) => Promise<unknown>;
  /** Finds records between the same two partners and with the same account. */
  findLike: (record: State['record'], asked: PreSettlementQuery) => Promise<State['record'][]>;
}

export const mayEditPreSettlement = ({ right }: { right: string }, record: Pick<PreSettlement, 'state'>): boolean =>
  isPreSettlementPending(record) && may(right);

/** Saves a record. Without a request id, one whose reply was lost is found by partner, account and money. */
export const savesPreSettlement = <State extends MoneyState<PreSettlement>>({
  noun,
  pictures,
  about,
  partnerOf,
  missing,
  save,
  read,
  findLike,
}: PreSettlementKind<State>): SavedKind<State, Awaited<ReturnType<typeof save>>> => ({
  ...savesPictures<State>(pictures, about),
  number: {
    get: ({ record }) => record.preSettlementNo,
    set: (state, preSettlementNo = '') => ({ ...state, record: { ...state.record, preSettlementNo } }),
  },
  checks: [
    ({ record }) => missing(record) || true,
    asksFirst(noun, ({ record }) => ({
      facts: [partnerOf(record), [$t({ defaultMessage: '金额：' }), yuanOrZero(record.preSettlementPaid)]],
    })),
  ],
  send: ({ record }, { audit }) => save(record, audit),
  numberIn: (saved) => saved?.preSettlementNo,
  read: async (state) => ({ ...state, record: await read(state.record.preSettlementNo) }),
  isAudited: async ({ record }) => !isPreSettlementPending(await read(record.preSettlementNo)),
  find: async ({ record }, at) => {
    const { accountBankNum, preSettlementPaid } = record;
    const found = await findLike(record, {
      ...paging(1, MOST_A_DAY),
      ...timesAround(at),
      dateType: '制单时间',
      accountBankNums: accountBankNum ? [accountBankNum] : undefined,
      sortType: 'desc',
    });
    return alike(found, 'preSettlementNo', { preSettlementPaid }, 'preSettlementCreator');
  },
});

/** Opens a saved record with its pictures. */
export const openingOf =
  <State extends MoneyState<PreSettlement>>({ slice, pictures, together, read }: PreSettlementKind<State>) =>
  ({ preSettlementNo: key }: Pick<PreSettlement, 'preSettlementNo'>): Opening<State> => ({
    slice,
    key,
    read: async () => ({
      ...slice.initialState,
      ...(await readWithPictures(pictures, key, read(key), slice.initialState.record)),
    }),
    isEditable: ({ record }) => isPreSettlementPending(record),
    parts: { record: (moments) => layOver(moments, {}, [together]) } as Parts<State>,
  });
