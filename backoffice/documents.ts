import { Refusal } from './area';

// biome-ignore lint/suspicious/noExplicitAny: each kind of document has fields of its own.
export type Fields = Record<string, any>;

export interface KindOptions {
  /** Begins its numbers, such as "MO". */
  series: string;
  /** The field that holds the number. */
  key?: string;
  /** How the back office counts the states of this kind. */
  states?: Record<State, number>;
}

type State = 'making' | 'audited' | 'void';
const USUAL_STATES = { making: 1, audited: 2, void: 7 };
const STATE_NAMES = { making: '制单', audited: '审核', void: '作废' };

interface StoredDocument {
  id: string;
  state: State;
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
export class DocumentKind {
  private readonly stored = new Map<string, StoredDocument>();
  private issued = 0;

  constructor(
    private readonly options: KindOptions,
    private readonly time: () => string,
  ) {}

  get key(): string {
    return this.options.key ?? 'orderFid';
  }

  private shown({ id, state, fields }: StoredDocument): Fields {
    const { states = USUAL_STATES } = this.options;
    return { ...fields, [this.key]: id, orderState: states[state], orderStateName: STATE_NAMES[state] };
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
    const document = { id, state: 'making', fields: { ...fields, orderCreateTime: time }, uuids: new Set() } as const;
    this.stored.set(id, document as StoredDocument);
    return this.shown(document as StoredDocument);
  }

  /**
   * Creates or changes a document, and audits it where an auditor is given. A save that was sent before, whose answer
   * got lost, does nothing and answers the document that is there.
   */
  save(fields: Fields, { id, uuid, creator, auditor }: Save = {}): Fields {
    const known = uuid ? [...this.stored.values()].find(({ uuids }) => uuids.has(uuid)) : undefined;
    if (known && (!id || (known.id === id && known.state !== 'making'))) return this.shown(known);

    const document = this.open(id || this.add({ orderCreator: creator })[this.key]);
    if (document.state !== 'making') throw new Refusal('单据已审核，不能修改');
    Object.assign(document.fields, fields);
    if (uuid) document.uuids.add(uuid);
    return auditor ? this.audit(document.id, auditor) : this.shown(document);
  }

  private step(id: string, from: State, to: State, refusal: string, fields: Fields = {}): Fields {
    const document = this.open(id);
    if (document.state !== from) throw new Refusal(refusal);
    document.state = to;
    Object.assign(document.fields, fields);
    return this.shown(document);
  }

  audit(id: string, auditor: string, time = this.time()): Fields {
    const signed = { orderAuditor: auditor, orderAuditTime: time };
    return this.step(id, 'making', 'audited', '单据状态已改变，请刷新后重试', signed);
  }

  void(id: string): Fields {
    return this.step(id, 'audited', 'void', '只有已审核的单据可以作废');
  }

  remove(id: string): void {
    if (this.open(id).state !== 'making') throw new Refusal('单据已审核，不能删除');
    this.stored.delete(id);
  }

  read(id: string): Fields {
    return this.shown(this.open(id));
  }

  /**
   * A page of documents without their lines, newest first; each row carries the money of all that were found. A filter
   * named like a field holds the wanted value, or with an "s" behind it several, joined by ",".
   */
  find({ offset = 0, limit = 20, ...filters }: Fields = {}, visible = (_: Fields): boolean => true): Fields[] {
    const found = [...this.stored.values()]
      .map((document) => this.shown(document))
      .filter((document) => visible(document) && matches(document, filters, this.key))
      .sort((one, other) => other.orderCreateTime.localeCompare(one.orderCreateTime));
    const totalMoney = sum(found.map(({ orderTotalMoney = 0 }) => orderTotalMoney));
    const page = found.slice(Number(offset), Number(offset) + Number(limit));
    return page.map(({ details, ...header }) => ({ ...header, totalMoney }));
  }

  get count(): number {
    return this.stored.size;
  }
}

const listed = (wanted: unknown): string[] => String(wanted).split(',').filter(Boolean);

/** Filters that mean something of their own; nothing and 0 leave every filter open. */
const FILTERS: Record<string, (document: Fields, wanted: string, filters: Fields) => boolean> = {
  dateFrom: (document, from, { dateType }) => timeOf(document, dateType) >= from,
  dateTo: (document, to, { dateType }) => timeOf(document, dateType) <= to,
  itemNums: ({ details = [] }, items) =>
    details.some(({ itemNum }: { itemNum: number }) => listed(items).includes(String(itemNum))),
  filterRedOrder: ({ repealFlag, antiFlag }) => !repealFlag && !antiFlag,
};

const timeOf = ({ orderCreateTime, orderAuditTime }: Fields, dateType: unknown): string =>
  (dateType === '审核时间' ? orderAuditTime : orderCreateTime) ?? '';

const matches = (document: Fields, filters: Fields, key: string): boolean =>
  Object.entries(filters).every(([name, wanted]) => {
    if (!wanted || (Array.isArray(wanted) && !wanted.length)) return true;
    const filter = FILTERS[name];
    if (filter) return filter(document, wanted, filters);
    if (name === key) return document[key].includes(wanted);
    if (name in document) return String(document[name]) === String(wanted);
    const single = name.replace(/s$/, '');
    return !(single in document) || listed(wanted).includes(String(document[single]));
  });
