import { confirm } from '#/components/overlay/ask';
import type { DocumentCheck, Press } from '#/documents/savedKind';
import { changesIn, isSameRecord, layOver, type Parts, type Together, withoutLive } from '#/services/documents/changes';
import { withoutNulls } from '#/services/http/withoutNulls';
import { $t } from '#/services/text/intl';

type How = Partial<Press> | undefined | void;

/** What a record says: nothing, null and a missing field are one. */
const said = (record: object): unknown => withoutNulls(withoutLive(record));

/** Nobody audits what they haven't seen: where others have changed a record, it is shown as it is now first. */
export const nextAfterReading = (how: How, shown: object, sent: object): { next: 'goOn' | 'stop'; says?: string } =>
  !how?.audit || isSameRecord(said(shown), said(sent))
    ? { next: 'goOn' }
    : { next: 'stop', says: $t({ defaultMessage: '单据已被修改，请核对后再审核' }) };

/**
 * A check for records that others may change, too. It reads the record again, and what goes out is that with the changes
 * made here. One that is new has nothing that it was `opened` with, or `read` resolves to nothing. When reading fails,
 * nothing is sent.
 */
export const readAgain =
  <Edited extends { record: object; opened?: object }>(
    read: (edited: Edited & { opened: NonNullable<Edited['opened']> }) => Promise<Edited['record'] | undefined>,
    parts?: Parts<Edited['record']>,
    together?: Together<Edited['record']>,
  ): DocumentCheck<Edited, How> =>
  async (edited, how) => {
    const { opened, record: held } = edited;
    const now = opened && (await read({ ...edited, opened }));
    if (!now) return undefined;
    const record = layOver<Edited['record']>({ opened, held, now }, parts, together);
    // Nobody overwrites what others have typed without knowing it. Parts hold the changes of both.
    const theirs = Object.keys(changesIn(opened, now)) as (keyof Edited['record'])[];
    const isOverwritten = theirs.some((name) => !parts?.[name] && !isSameRecord(record[name], now[name]));
    const question = $t({ defaultMessage: '您打开后，同一内容已被修改过。是否以您填写的为准？' });
    if (isOverwritten && !(await confirm(question))) return false;
    return { doc: { ...edited, record, opened: now }, ...nextAfterReading(how, held, record) };
  };
