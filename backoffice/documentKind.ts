import { pick } from '#/services/http/pick';
import { type Account, checkRight, type Handler, type Incoming, needs, PAGE, Refusal, worksAt } from './area';
import { complete } from './documentFields';
import { type Fields, type StoredDocuments, USUAL_FILTERS } from './documents';
import type { KnownFields } from './fields';
import { addKind, type KindDeclaration } from './kinds';
import { belongsTo } from './payers';
import { wireNames } from './wireNames';
import type { World } from './world';

/** Fields that only the back office sets. Saves may send them back. */
const READ_ONLY = [
  ...['user', 'state', 'orderState', 'orderStateName'],
  ...['orderCreateTime', 'orderAuditor', 'orderAuditTime'],
];

/** Fields of every save. The request id and the wish to audit have two names each. */
const HEAD = [
  ...[...READ_ONLY, 'orderFid', 'orderUuid', 'uuid', 'isAudit', 'auditFlag'],
  ...['orderCreator', 'orderMemo', 'orderTotalMoney', 'branchNum', 'branchName'],
  ...['storehouseNum', 'storehouseName', 'systemBookCode', 'loginBranchNum', 'splitGoods'],
];

/** Fields of a step with one document. */
const STEP = ['orderFid', 'user', 'operator', 'queryBarcode=true', 'queryItem=true'];

const SORT = ['sortField', 'sortType'];

/** Refuses changed prices from users who can't see prices. */
function checkPrices(sent: Fields[], stored: Fields[]): void {
  const keyOf = ({ itemNum, itemLotNumber }: Fields) => `${itemNum}/${itemLotNumber || ''}`;
  const prices = new Map(stored.map((line) => [keyOf(line), Number(line.itemPrice)]));
  const isChanged = (line: Fields) => Math.abs(Number(line.itemPrice) - (prices.get(keyOf(line)) ?? 0)) >= 0.01;
  if (sent.some((line) => prices.has(keyOf(line)) && isChanged(line)))
    throw new Refusal('您没有单价权限，不能修改商品单价', 403);
}

/**
 * Declares a kind of document and answers what can be done with it, for an area's table of calls:
 *
 *     const receipt = documentKind('receive', { series: 'PI', branches: ['branchNum'], trade: 'Purchase', … });
 *     'POST receiveOrder/find': receipt.find,
 *     'GET receiveOrder/read/:id': receipt.read,
 *
 * The number stands in the path as `:id`, or in the body or query under the kind's own name or "orderFid".
 */
export function documentKind(name: string, declared: KindDeclaration) {
  addKind(name, declared);
  const { branches, wire, fields = [], lines, row, filters = {}, reads = [], priceRight, rights = {} } = declared;
  const { onAudit, undoAudit } = declared;
  const { toWire, fromWire } = wireNames(wire);

  /** Returns the names that all documents share, and those of the kind, as requests may use both. */
  const bothNames = (names: string[]): string[] => [
    ...new Set([...names, ...Object.keys(toWire(Object.fromEntries(names.map((each) => [each, 0]))))]),
  ];
  const lineNames = lines && [
    ...lines,
    ...Object.keys(
      toWire({ details: [Object.fromEntries(lines.map((each) => [each, 0]))] })[wire?.lines ?? 'details'][0],
    ),
  ];
  const details = ['details', wire?.lines ?? 'details'].map((each) => (lineNames ? { [each]: lineNames } : each));
  const known = {
    find: bothNames([...PAGE, ...SORT, ...USUAL_FILTERS, ...Object.keys(filters)]),
    save: [...bothNames([...HEAD, ...fields]), ...details],
    step: bothNames([...STEP, ...reads]),
  };
  const takes = <Answer>(names: KnownFields, answer: (incoming: Incoming, world: World) => Answer) =>
    Object.assign(answer, { fields: names }) as Handler<Answer> & { fields: KnownFields };

  const isSeen = (account: Account, world: World, document: Fields): boolean =>
    account.clientFid
      ? belongsTo(account.clientFid, document, world)
      : branches.some((field) => worksAt(account, document[field]));
  const check = (account: Account, world: World, document: Fields): void => {
    if (!isSeen(account, world, document)) throw new Refusal('您没有该门店的权限', 403, 403);
  };

  /** A step with one document that the user may see. */
  const onOne = <Answer extends Fields | void>(
    step: (documents: StoredDocuments, id: string, sent: Fields, account: Account, world: World) => Answer,
    names: KnownFields = known.step,
  ) =>
    takes(names, ({ params, query, body, account }, world): Answer => {
      const documents = world.documents(name);
      const sent = fromWire({ ...query, ...body });
      const id = String(params.id ?? sent.orderFid);
      check(account, world, documents.read(id));
      const answer = step(documents, id, sent, account, world);
      return answer && (toWire(answer) as Answer);
    });

  const guarded = <Answer>(right: string | undefined, call: Handler<Answer> & { fields: KnownFields }) =>
    right ? Object.assign(needs(right, call), { fields: call.fields }) : call;

  const find = takes(known.find, ({ body, query, account }, world): Fields[] =>
    world
      .documents(name)
      .find(fromWire({ ...query, ...body }), (document) => isSeen(account, world, document))
      .map(toWire)
      .map((found) => (row ? pick(found, row) : found)),
  );

  const save = takes(known.save, ({ body, account }, world): Fields => {
    const { orderFid: id, isAudit, auditFlag, orderUuid, uuid = orderUuid, orderCreator, ...sent } = fromWire(body);
    const changed = Object.fromEntries(Object.entries(sent).filter(([field]) => !READ_ONLY.includes(field)));
    const documents = world.documents(name);
    const stored = id && documents.read(id);
    // Checks the stored document first, so that users can't change its branch to their own.
    check(account, world, stored || changed);
    checkRight(account, isAudit || auditFlag ? rights.audit : rights.make);
    if (!(id && !changed.details) && !changed.details?.length) throw new Refusal('单据没有商品，不能保存');
    const seesPrices = !priceRight || !account.privileges || account.privileges.includes(priceRight);
    if (stored && changed.details && !seesPrices) checkPrices(changed.details, stored.details);
    const saved = documents.save(complete(changed, world), {
      id,
      uuid,
      creator: orderCreator || account.name,
      auditor: isAudit || auditFlag ? account.name : undefined,
      onAudit: (document) => onAudit?.(document, world, account),
    });
    return toWire(saved);
  });

  return {
    find,
    save,
    read: onOne((documents, id) => documents.read(id)),
    /** Also accepts the whole document, as returned by a save. */
    audit: guarded(
      rights.audit,
      onOne((documents, id, _, account, world) => {
        const audited = documents.audit(id, account.name);
        onAudit?.(audited, world, account);
        return documents.read(id);
      }, known.save),
    ),
    void: guarded(
      rights.void,
      onOne((documents, id) => documents.void(id)),
    ),
    remove: guarded(
      rights.remove,
      onOne((documents, id, _sent, _account, world) => {
        if (undoAudit) {
          const document = documents.read(id);
          if (document.orderStateName === '审核') undoAudit(document, world);
          documents.move(id, ['making', 'audited', 'void'], 'making');
        }
        documents.remove(id);
      }),
    ),
    /** Moves a document to another state. `change` returns fields that change with it. */
    move: (
      from: string | string[],
      to: string,
      change?: (document: Fields, sent: Fields, account: Account) => Fields,
      names: KnownFields = [],
    ) =>
      onOne(
        (documents, id, sent, account) => documents.move(id, from, to, change?.(documents.read(id), sent, account)),
        [...known.step, ...names],
      ),
  };
}
