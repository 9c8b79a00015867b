import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { idInRecord } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import { $t } from '#/services/text/intl';
import { isMobile } from '#/services/user/phone';
import {
  createUserCenterApplyService,
  handleUserCenterApplyService,
  isPhoneKnown,
  listUserCenterApplyService,
  readUserCenterApplyService,
  type UserApplication,
} from '#/services/user/userCenterService';
import {
  type UserApplicationDraft,
  userApplicationForm,
  userApplicationProblem,
} from '#/trade/user/application/application';

export interface EditedApplication {
  record: UserApplicationDraft;
}

const PAGE = 100;

export const withoutPassword = (draft: UserApplicationDraft): UserApplicationDraft => ({
  ...draft,
  password: undefined,
});

/**
 * How an application is saved. Submitting takes the place of an audit. It has no request id, so after a lost reply it
 * is found by name and phone.
 */
export const userApplicationKind: SavedKind<EditedApplication, UserApplication> = {
  number: idInRecord('id'),
  checks: [
    // Looks the phone number up again, as the reply for a number that was just typed may be missing.
    async (edited) => {
      const { phone, exists_flag: known } = edited.record;
      const exists_flag = isMobile(phone) ? await isPhoneKnown({ phone }) : known;
      return exists_flag === known || { doc: { ...edited, record: { ...edited.record, exists_flag } }, next: 'again' };
    },
    ({ record }) => userApplicationProblem(record),
    (_, { audit }) =>
      confirm(
        audit ? $t({ defaultMessage: '请确认是否提交申请单?' }) : $t({ defaultMessage: '请确认是否保存申请单?' }),
      ),
  ],
  withoutSecrets: ({ record }) => ({ record: withoutPassword(record) }),
  send: ({ record }) => createUserCenterApplyService(userApplicationForm(record)),
  numberIn: ({ id }) => id,
  audit: (id) => handleUserCenterApplyService({ id: Number(id) }, 'commit'),
  isAudited: async ({ record }) => (await readUserCenterApplyService({ id: record.id! })).state !== 'CREATED',
  async find({ record: { name, phone } }) {
    const found = await listUserCenterApplyService({ state: 'CREATED', keywords: phone, page: 1, size: PAGE });
    const rows = (found?.content ?? []).map((each) => ({ ...each, maker: each.creator?.name }));
    return alike(rows, 'id', { name, phone }, 'maker');
  },
};
