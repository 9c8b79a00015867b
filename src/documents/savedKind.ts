import type { Alike } from '#/documents/alike';
import type { Field } from '#/documents/attempt';
import type { Attempt } from '#/services/documents/orderFields';

/** A press on a button that saves. */
export interface Press {
  audit: boolean;
  /** The screen has asked the user already, in its own words. */
  isAsked?: boolean;
}

/**
 * The result of a check. Nothing or true: go on. A text stops the save and is shown, false stops it without a further
 * message. With a changed document: "goOn" sends it and leaves the one on the screen as it is, "again" writes it back
 * and begins with the first check, "stop" writes it back and ends, showing what it `says`.
 */
export type Verdict<Doc> = undefined | boolean | string | { doc: Doc; next: 'goOn' | 'again' | 'stop'; says?: string };
export type DocumentCheck<Doc, How = Press> = (doc: Doc, how: How) => Verdict<Doc> | Promise<Verdict<Doc>>;

/** For documents that are sent in parts: an attempt goes on where the last one with the same contents has stopped. */
export interface Progress {
  arrived: number;
  report: (arrived: number) => void;
}

/** How documents of one kind are saved. */
export interface SavedKind<Doc, Reply, How extends Press = Press> {
  /** The document's number. Absent where several documents are saved as one. */
  number?: Field<Doc, string>;
  /** Where the request id lies. Only the save sets it. */
  requestId?: Field<Doc, string>;
  /** Where the save keeps its note, if not in the usual place. */
  attempt?: Field<Doc, Attempt>;
  /** Made in their order. Each hands its document to the next, the last one to `send`. */
  checks: readonly DocumentCheck<Doc, How>[];
  send: (doc: Doc, how: How, progress: Progress) => Promise<Reply>;
  /** Says whether the reply means that nothing was saved, or asks something. */
  judge?: (reply: Reply, doc: Doc, how: How) => Verdict<Doc> | Promise<Verdict<Doc>>;
  /** Whether the reply to an audit says that the document is only saved, such as for want of money. */
  isAuditRefused?: (reply: Reply) => boolean;
  /** Returns the number in the reply. Undefined where it has none: the document keeps the number that it has. */
  numberIn?: (reply: Reply) => string | number | undefined;
  /**
   * For kinds without a request id: returns all records that look like this new one. It is called before a try, and
   * again after a try without a reply: a record with the same contents that has appeared in between was made by the
   * try. `at` is when the try was sent, perhaps days ago. Throws an error of its own where that can't be told; the user
   * is asked then.
   */
  find?: (sent: Doc, at?: number) => Promise<readonly Alike[]>;
  /** How many records one save makes, where it may be several. `find` returns each of them. */
  pieces?: (doc: Doc) => number;
  /**
   * For kinds whose audit is a call of its own: `send` only saves, and the number stays when the audit is refused.
   * `reply` is that to the save, if it is still known.
   */
  audit?: (number: string, doc: Doc, reply?: Reply) => Promise<unknown>;
  /** A saved document can't be changed, so a second save would make another one. */
  savesOnce?: boolean;
  /**
   * Reads the record of a draft that has a number. Colleagues find it in the list, and may have changed it since the last
   * press. Nothing where a check looks after that.
   */
  read?: (doc: Doc) => Promise<Doc | undefined>;
  /** Whether the document is audited by now, after a refusal or a lost reply. Rejects where the document is gone. */
  isAudited?: (doc: Doc) => Promise<boolean>;
  /** Stores what belongs to the document but travels apart, such as pictures. False, or an error, is a failure. */
  follow?: (number: string, doc: Doc) => Promise<unknown>;
  /** Reads what a lost reply has said, for kinds whose reply asks for something, such as a payment. */
  recall?: (number: string, doc: Doc) => Promise<Reply | undefined>;
  /** Tells users who have left the screen during the save how it ended. False where "单据已保存" is enough. */
  onLeft?: (saved: Saved<Doc, Reply, How>) => boolean;
  /** Takes out what isn't sent with the document: what `follow` stores, and what only the form shows. */
  apart?: Pick<Field<Doc, undefined>, 'set'>;
  /** Takes out passwords: the device keeps what was sent until the reply comes. */
  withoutSecrets?: (doc: Doc) => Doc;
  /** Returns the draft after its save; the initial state of its slice unless given. */
  cleared?: (doc: Doc) => Doc;
}

export interface Saved<Doc, Reply, How extends Press = Press> {
  doc: Doc;
  /** Empty where the document has none. */
  number: string;
  /**
   * `audit` says whether the document is audited now: also where an earlier press has done it, and not where an earlier
   * save can't be changed any more.
   */
  how: How;
  /** Absent when an earlier save has succeeded, its reply is lost, and the kind can't recall it. */
  reply?: Reply;
  /** Clears the draft. Does nothing where another document has taken its place, or where it was changed since. */
  clear: () => void;
}
