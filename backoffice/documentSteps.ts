import { type Account, checkBranch, type Handler, maySee } from './area';
import { complete } from './documentFields';
import type { Fields } from './documents';
import { documentKinds, type KindName } from './seed/documents';

/**
 * What can be done with the documents of a kind, for an area's table of calls:
 *
 *     const out = documentSteps('transferOut');
 *     'POST transferOutOrder/find': out.find,
 *     'GET transferOutOrder/read/:id': out.read,
 *
 * The number stands in the path as `:id`, or in the body or query under the kind's own name.
 */
export function documentSteps(name: KindName) {
  const { branches, key = 'orderFid' } = documentKinds[name] as { branches: string[]; key?: string };
  const concerned = (document: Fields) => branches.map((field) => document[field]);
  const seenBy = (account: Account) => (document: Fields) =>
    concerned(document).some((branchNum) => maySee(account, branchNum));

  /** A step on one document that the user may see. */
  const onOne =
    (step: (kind: ReturnType<Parameters<Handler>[1]['documents']>, id: string, account: Account) => unknown): Handler =>
    ({ params, query, body, account }, world) => {
      const kind = world.documents(name);
      const id = String(params.id ?? body[key] ?? query[key]);
      checkBranch(account, ...concerned(kind.read(id)));
      return step(kind, id, account);
    };

  const find: Handler = ({ body, query, account }, world) =>
    world.documents(name).find({ ...query, ...body }, seenBy(account));

  const save: Handler = ({ body, account }, world) => {
    const {
      [key]: id,
      isAudit,
      orderUuid,
      uuid = orderUuid,
      user: _,
      orderAuditor: __,
      orderCreator,
      ...fields
    } = body;
    const kind = world.documents(name);
    // What is there already counts first: nobody makes another shop's document their own.
    checkBranch(account, ...concerned(id ? kind.read(id) : fields));
    return kind.save(complete(fields, world), {
      id,
      uuid,
      creator: orderCreator || account.name,
      auditor: isAudit ? account.name : undefined,
    });
  };

  return {
    find,
    save,
    read: onOne((kind, id) => kind.read(id)),
    audit: onOne((kind, id, { name: auditor }) => kind.audit(id, auditor)),
    void: onOne((kind, id) => kind.void(id)),
    remove: onOne((kind, id) => kind.remove(id)),
  };
}
