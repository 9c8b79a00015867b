import type { FooterAction } from '#/components/button/ButtonGroup';
import { saveAndAudit } from '#/documents/saveAndAudit';
import type { Press } from '#/documents/savedKind';
import { may } from '#/services/rights/may';

/** The rights to save and to audit a kind of document. */
export interface SaveRights {
  make: string;
  audit: string;
}

interface Saving {
  rights: SaveRights;
  submit: (press: Press) => unknown;
  /** Whether there is nothing to save yet. */
  isEmpty: boolean;
}

/** Returns the buttons "保存" and "审核" that the user has the right to. */
export function saveActions({ rights, submit, isEmpty: disabled }: Saving): (FooterAction | false)[] {
  return saveAndAudit(submit, { maySave: may(rights.make), mayAudit: may(rights.audit), disabled });
}
