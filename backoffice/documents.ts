import { Refusal } from './area';

export interface StoredDocument {
  /** The document's number. */
  id: string;
  kind: string;
  /** 1 while it is being made, 3 audited, 7 void. */
  state: number;
  createdAt: string;
  uuid?: string;
  // biome-ignore lint/suspicious/noExplicitAny: each kind of document has fields of its own.
  fields: Record<string, any>;
}

export const MAKING = 1;
export const AUDITED = 3;
export const VOID = 7;

export interface KindOptions {
  /** Begins its numbers, such as "DC". */
  series: string;
  /** The field that holds the number. */
  key?: string;
  stateNames?: Record<number, string>;
}

const STATES: Record<number, string> = { [MAKING]: '制单', [AUDITED]: '审核', [VOID]: '作废' };

/** The documents of one kind, with numbers and states. What a step needs is checked here. */
export class DocumentKind {
  private readonly stored = new Map<string, StoredDocument>();

  constructor(
    readonly name: string,
    private readonly options: KindOptions,
    private readonly time: () => string,
  ) {}

  /** The record as the app reads it. */
  private shown({ id, state, createdAt, fields }: StoredDocument) {
    const { key = 'orderFid', stateNames = STATES } = this.options;
    return { ...fields, [key]: id, orderState: state, orderStateName: stateNames[state], orderCreateTime: createdAt };
  }

  private open(id: string): StoredDocument {
    const document = this.stored.get(id);
    if (!document) throw new Refusal(`单据${id}不存在`);
    return document;
  }

  /** A repeated save with the same uuid answers the document that is there already. */
  save({ uuid, ...fields }: Record<string, unknown> & { uuid?: string }, id?: string) {
    const known = uuid && [...this.stored.values()].find((document) => document.uuid === uuid);
    if (known) return this.shown(known);
    if (id) {
      const document = this.open(id);
      if (document.state !== MAKING) throw new Refusal('单据已审核，不能修改');
      Object.assign(document, { uuid, fields: { ...document.fields, ...fields } });
      return this.shown(document);
    }
    const number = `${this.options.series}${this.time().slice(2, 10).replaceAll('-', '')}${String(this.stored.size + 1).padStart(4, '0')}`;
    const document: StoredDocument = {
      id: number,
      kind: this.name,
      state: MAKING,
      createdAt: this.time(),
      uuid,
      fields,
    };
    this.stored.set(number, document);
    return this.shown(document);
  }

  private step(id: string, from: number, to: number, refusal: string, fields: object) {
    const document = this.open(id);
    if (document.state !== from) throw new Refusal(refusal);
    Object.assign(document, { state: to, fields: { ...document.fields, ...fields } });
    return this.shown(document);
  }

  audit = (id: string, auditor: string) =>
    this.step(id, MAKING, AUDITED, '单据状态已改变，请刷新后重试', {
      orderAuditor: auditor,
      orderAuditTime: this.time(),
    });
  void = (id: string) => this.step(id, AUDITED, VOID, '只有已审核的单据可以作废', {});

  remove(id: string): void {
    if (this.open(id).state !== MAKING) throw new Refusal('单据已审核，不能删除');
    this.stored.delete(id);
  }

  read = (id: string) => this.shown(this.open(id));

  /** Newest first. */
  find(matches: (document: StoredDocument) => boolean = () => true, { offset = 0, limit = 20 } = {}) {
    const found = [...this.stored.values()].filter(matches).reverse();
    return found.slice(offset, offset + limit).map((document) => this.shown(document));
  }

  get count(): number {
    return this.stored.size;
  }
}
