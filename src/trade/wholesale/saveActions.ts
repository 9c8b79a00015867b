import type { FooterAction } from '#/components/button/ButtonGroup';
import { saveAndAudit } from '#/documents/saveAndAudit';
import type { Press } from '#/documents/savedKind';
import { may } from '#/services/rights/may';

/** Who may save a kind of document, and who may audit it. */
export interface SaveRights {
  make: string;
  audit: string;
}

interface Saving {
  rights: SaveRights;
  submit: (press: Press) => unknown;
  /** There is nothing to save yet. */
  isEmpty: boolean;
}

/** "保存" and "审核", as far as the user may. */
export function saveActions({ rights, submit, isEmpty: disabled }: Saving): (FooterAction | false)[] {
  return saveAndAudit(submit, { maySave: may(rights.make), mayAudit: may(rights.audit), disabled });
}
