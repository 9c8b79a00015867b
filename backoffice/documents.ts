import { Refusal } from './area';

// biome-ignore lint/suspicious/noExplicitAny: each kind of document has fields of its own.
export type Fields = Record<string, any>;

export interface KindOptions {
  /** Begins its numbers, such as "MO". */
  series: string;
  /** The code and name of each of its states. */
  states?: Record<string, [code: number, name: string]>;
  /** Codes by which lists ask for a state, where they aren't its own. */
  askedAs?: Record<string, number>;
  /** Filters of its own: by the field of that name, or by a rule. False takes what narrows nothing, such as what is read along. */
  filters?: Record<string, boolean | FilterRule>;
}

/** Whether a document is among those that were asked for; a rule sees the other filters, too. */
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
  /** Of every save that reached it. */
  uuids: Set<string>;
}

interface Save {
  /** Absent for a new document. */
  id?: string;
  uuid?: string;
  /** Who makes the document, and who audits it with this save. */
  creator?: string;
  auditor?: string;
}

const sum = (numbers: number[]): number => Math.round(numbers.reduce((total, each) => total + each, 0) * 100) / 100;

/** The documents of one kind, with numbers and states. What a step needs is checked here. */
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

  /** Begins a document at a time of its own, such as one of last week. */
  add(fields: Fields, time = this.time()): Fields {
    this.issued += 1;
    const id = `${this.options.series}${time.slice(2, 10).replaceAll('-', '')}${String(this.issued).padStart(4, '0')}`;
    const document = { id, state: 'making', fields: { ...fields, orderCreateTime: time }, uuids: new Set<string>() };
    this.stored.set(id, document);
    return this.shown(document);
  }

  /**
   * Creates or changes a document, and audits it where an auditor is given. A save that was sent before, whose answer
   * got lost, does nothing and answers the document that is there.
   */
  save(fields: Fields, { id, uuid, creator, auditor }: Save = {}): Fields {
    const known = uuid ? [...this.stored.values()].find(({ uuids }) => uuids.has(uuid)) : undefined;
    if (known && (!id || (known.id === id && known.state !== 'making'))) return this.shown(known);

    const document = this.open(id || this.add({ orderCreator: creator }).orderFid);
    if (document.state !== 'making') throw new Refusal('单据已审核，不能修改');
    Object.assign(document.fields, fields);
    if (uuid) document.uuids.add(uuid);
    return auditor ? this.audit(document.id, auditor) : this.shown(document);
  }

  /** Takes a document that is in one of these states to the next. */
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

  /** What other parts of the back office have to say about a document, whatever its state. */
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

  /** Whether a list that asks for these states, by code or name, shows the document. */
  private isAsked({ state }: StoredDocument, wanted: unknown): boolean {
    const [code, name] = this.states[state]!;
    const asked = String(this.options.askedAs?.[state] ?? code);
    return !wanted || listed(wanted).some((each) => each === asked || each === name);
  }

  /**
   * A page of documents without their lines, newest first; each row carries the money of all that were found. A filter
   * named like a field holds the wanted value or several, joined by ",", and may have an "s" behind its name.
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

  get count(): number {
    return this.stored.size;
  }
}

/** Several wanted values are joined by ",", or stand in a list. */
export const listed = (wanted: unknown): string[] => String(wanted).split(',').filter(Boolean);

/** Filters of every kind that mean something of their own; nothing and 0 leave every filter open. */
const FILTERS: Record<string, FilterRule> = {
  orderFid: ({ orderFid }, part) => orderFid.includes(part),
  // A day without a time means all of it.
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

/** What every list of documents can be asked by. */
export const USUAL_FILTERS = [
  ...Object.keys(FILTERS),
  'orderState',
  'stateCode',
  'stateCodes',
  'dateType',
  'branchNum',
  'branchNums',
  'storehouseNum',
];

/** These say how to read the other filters, and in which order the rows stand. */
const SETTINGS = ['dateType', 'sortField', 'sortType'];

const matches = (document: Fields, filters: Fields, own: KindOptions['filters'] = {}): boolean =>
  Object.entries(filters).every(([name, wanted]) => {
    const rule = own[name];
    // 0 and false are among the values that such a rule may be asked for.
    if (typeof rule === 'function' && (wanted === 0 || wanted === false))
      return rule(document, String(wanted), filters);
    if (rule === false || SETTINGS.includes(name)) return true;
    if (!wanted || (Array.isArray(wanted) && !wanted.length)) return true;
    const filter = typeof rule === 'function' ? rule : FILTERS[name];
    if (filter) return filter(document, wanted, filters);
    const field = name in document ? name : name.replace(/s$/, '');
    return listed(wanted).includes(String(document[field]));
  });
