import { cents } from './amounts';
import { finds, Refusal } from './area';

// biome-ignore lint/suspicious/noExplicitAny: each kind of document has fields of its own.
export type Fields = Record<string, any>;

export interface KindOptions {
  /** The prefix of its numbers, such as "MO". */
  series: string;
  /** The code and the name of each state. */
  states?: Record<string, [code: number, name: string]>;
  /** The codes by which lists filter states, if they aren't those of `states`. */
  askedAs?: Record<string, number>;
  /** Its own filters: true compares the field with that name, a rule decides itself, and false ignores the filter. */
  filters?: Record<string, boolean | FilterRule>;
}

/** Whether a document matches a filter. Gets the other filters, too. */
export type FilterRule = (document: Fields, wanted: string, filters: Fields) => boolean;

const USUAL_STATES: NonNullable<KindOptions['states']> = {
  making: [1, '制单'],
  audited: [2, '审核'],
  void: [7, '作废'],
};

interface StoredDocument {
  id: string;
  state: string;
  fields: Fields;
  /** The request ids of all its saves. */
  uuids: Set<string>;
}

interface Save {
  /** Absent for a new document. */
  id?: string;
  uuid?: string;
  /** The user who makes the document, and the one who audits it with this save. */
  creator?: string;
  auditor?: string;
  /** Carries out what the audit brings about. A repeated save doesn't get here. */
  onAudit?: (document: Fields) => void;
}

const sum = (numbers: number[]): number => cents(numbers.reduce((total, each) => total + each, 0));

/** The documents of one kind. Each step checks the state that it needs. */
export class StoredDocuments {
  private readonly stored = new Map<string, StoredDocument>();
  private readonly states: NonNullable<KindOptions['states']>;
  private issued = 0;

  constructor(
    private readonly options: KindOptions,
    private readonly time: () => string,
  ) {
    this.states = options.states ?? USUAL_STATES;
  }

  private shown({ id, state, fields }: StoredDocument): Fields {
    const [stateCode, stateName] = this.states[state]!;
    return {
      ...fields,
      orderFid: id,
      orderState: stateCode,
      orderStateName: stateName,
      state: { stateCode, stateName },
    };
  }

  private open(id: string): StoredDocument {
    const document = this.stored.get(id);
    if (!document) throw new Refusal(`单据${id}不存在`);
    return document;
  }

  /** Adds a document with an earlier time, such as last week. */
  add(fields: Fields, time = this.time()): Fields {
    this.issued += 1;
    const id = `${this.options.series}${time.slice(2, 10).replaceAll('-', '')}${String(this.issued).padStart(4, '0')}`;
    const document = { id, state: 'making', fields: { ...fields, orderCreateTime: time }, uuids: new Set<string>() };
    this.stored.set(id, document);
    return this.shown(document);
  }

  /**
   * Creates or changes a document, and audits it with an `auditor`. A save that is repeated because its reply was lost
   * returns the document that the first one has stored.
   */
  save(fields: Fields, { id, uuid, creator, auditor, onAudit }: Save = {}): Fields {
    const known = uuid ? [...this.stored.values()].find(({ uuids }) => uuids.has(uuid)) : undefined;
    if (known && (!id || (known.id === id && known.state !== 'making'))) return this.shown(known);

    const document = this.open(id || this.add({ orderCreator: creator }).orderFid);
    if (document.state !== 'making') throw new Refusal('单据已审核，不能修改');
    Object.assign(document.fields, fields);
    if (uuid) document.uuids.add(uuid);
    if (auditor) {
      const audited = this.audit(document.id, auditor);
      onAudit?.(audited);
    }
    return this.shown(document);
  }

  /** Moves a document from one of these states to the next. */
  move(
    id: string,
    from: string | string[],
    to: string,
    fields: Fields = {},
    refusal = '单据状态已改变，请刷新后重试',
  ): Fields {
    const document = this.open(id);
    if (![from].flat().includes(document.state)) throw new Refusal(refusal);
    document.state = to;
    Object.assign(document.fields, fields);
    return this.shown(document);
  }

  /** Sets fields of a document for other areas, whatever its state. */
  note(id: string, fields: Fields): void {
    Object.assign(this.stored.get(id)?.fields ?? {}, fields);
  }

  audit(id: string, auditor: string, time = this.time()): Fields {
    return this.move(id, 'making', 'audited', { orderAuditor: auditor, orderAuditTime: time });
  }

  void(id: string): Fields {
    return this.move(id, 'audited', 'void', {}, '只有已审核的单据可以作废');
  }

  remove(id: string): void {
    if (this.open(id).state !== 'making') throw new Refusal('单据已审核，不能删除');
    this.stored.delete(id);
  }

  read(id: string): Fields {
    return this.shown(this.open(id));
  }

  /** Whether a document has one of the requested states, by code or name. */
  private isAsked({ state }: StoredDocument, wanted: unknown): boolean {
    const [code, name] = this.states[state]!;
    const asked = String(this.options.askedAs?.[state] ?? code);
    return !wanted || listed(wanted).some((each) => each === asked || each === name);
  }

  /**
   * Returns a page of documents without their lines, newest first. Each row has the total money of all documents found.
   * A filter with the name of a field, also with an "s" at its end, compares it with one value or several, joined by
   * ",".
   */
  find({ offset = 0, limit = 20, ...asked }: Fields = {}, visible = (_: Fields): boolean => true): Fields[] {
    const { stateCode, stateCodes = stateCode, orderState = stateCodes, ...filters } = asked;
    const found = [...this.stored.values()]
      .filter((document) => this.isAsked(document, orderState))
      .map((document) => this.shown(document))
      .filter((document) => visible(document) && matches(document, filters, this.options.filters))
      .sort((one, other) => other.orderCreateTime.localeCompare(one.orderCreateTime));
    const totalMoney = sum(found.map(({ orderTotalMoney = 0 }) => orderTotalMoney));
    const page = found.slice(Number(offset), Number(offset) + Number(limit));
    return page.map(({ details, ...header }) => ({ ...header, totalMoney, totalCount: found.length }));
  }

  /** Returns all documents with their lines. */
  all(): Fields[] {
    return [...this.stored.values()].map((document) => this.shown(document));
  }

  get count(): number {
    return this.stored.size;
  }
}

/** Splits several values, which are joined by "," or a list. */
export const listed = (wanted: unknown): string[] =>
  String(wanted ?? '')
    .split(',')
    .filter(Boolean);
/** The same for numbers, such as those of branches. */
export const numbersIn = (wanted: unknown): number[] => listed(wanted).map(Number);

/** Filters with their own rules for every kind. Empty values and 0 match everything. */
const FILTERS: Record<string, FilterRule> = {
  orderFid: ({ orderFid }, part) => finds(part, [orderFid]),
  // A day without a time includes the whole day.
  dateFrom: (document, from, { dateType }) => timeOf(document, dateType) >= from,
  dateTo: (document, to, { dateType }) => timeOf(document, dateType).slice(0, to.length) <= to,
  itemNums: ({ details = [] }, items) =>
    details.some(({ itemNum }: { itemNum: number }) => listed(items).includes(String(itemNum))),
  filterRedOrder: ({ repealFlag, antiFlag }) => !repealFlag && !antiFlag,
  branchNumStr: ({ branchNum }, branches) => listed(branches).includes(String(branchNum)),
};

const timeOf = ({ orderCreateTime, orderAuditTime, requestOrderPurchaseDate }: Fields, dateType: unknown): string => {
  if (dateType === '采购日') return requestOrderPurchaseDate ?? '';
  return (dateType === '审核时间' ? orderAuditTime : orderCreateTime) ?? '';
};

/** The filters of every list of documents. */
export const USUAL_FILTERS = [
  ...Object.keys(FILTERS),
  ...['orderState', 'stateCode', 'stateCodes', 'dateType'],
  ...['branchNum', 'branchNums', 'storehouseNum'],
];

/** Settings of the query, which aren't filters. */
const SETTINGS = ['dateType', 'sortField', 'sortType'];

const matches = (document: Fields, filters: Fields, own: KindOptions['filters'] = {}): boolean =>
  Object.entries(filters).every(([name, wanted]) => {
    const rule = own[name];
    // For such a rule 0 and false are values, too.
    if (typeof rule === 'function' && (wanted === 0 || wanted === false))
      return rule(document, String(wanted), filters);
    if (rule === false || SETTINGS.includes(name)) return true;
    if (!wanted || (Array.isArray(wanted) && !wanted.length)) return true;
    const filter = typeof rule === 'function' ? rule : FILTERS[name];
    if (filter) return filter(document, String(wanted), filters);
    const field = name in document ? name : name.replace(/s$/, '');
    return listed(wanted).includes(String(document[field]));
  });
