import { once } from '#/documents/takeOnce';
import { MOST_A_DAY, timesAround } from '#/services/dates/daysAround';
import { backOffice } from '#/services/http/calls';
import { getSession } from '#/services/session/session';
import {
  AUDIT_APPLICATIONS,
  baseRight,
  DELETE_APPLICATIONS,
  EDIT_APPLICATIONS,
} from '#/trade/goods/company/baseRights';
import {
  type ApplicationForm,
  type ApplicationRow,
  type AskingBranch,
  askingBranch,
  type ItemStatus,
  type StoredApplication,
} from '#/trade/goods/companyApplication/application';
import { createApplication } from '#/trade/goods/createApplication';

const applications = backOffice('/vireon-base/quorix.base.business.item.apply.', 'result');

export interface ApplicationQuery extends AskingBranch {
  /** Begins with 1. */
  page: number;
  size: number;
  /** The date that the period refers to. */
  time_type: 'APPLY' | 'AUDIT';
  /** "YYYY-MM-DD HH:mm:ss" */
  start_time: string;
  end_time: string;
  status: ItemStatus;
  keyword?: string;
  branch_name?: string;
  select_branch_num?: number;
  /** The name of the applicant. */
  apply_positem_creator?: string;
}
export const getNewProductApplicationList = applications.postList<ApplicationRow, ApplicationQuery>('page.new');

export const getNewProductApplicationById = applications.post<StoredApplication | undefined, number>('read.new', {
  write: (apply_id) => ({ apply_id }),
});
const asEdited = { right: baseRight(EDIT_APPLICATIONS) };
const asDecided = { right: baseRight(AUDIT_APPLICATIONS) };

const create = applications.post<unknown, ApplicationForm>('create.new', asEdited);
export const updateNewProductApplication = once(applications.post<unknown, ApplicationForm>('update.new', asEdited));

/** Returns the user's own pending applications for goods with this name, made around a time. */
async function waitingFor({ item_name = '', branch_num }: ApplicationForm, at?: number): Promise<ApplicationRow[]> {
  const { dateFrom, dateTo } = timesAround(at);
  const { user, unionUser } = getSession();
  const waiting = await getNewProductApplicationList({
    page: 1,
    size: MOST_A_DAY,
    time_type: 'APPLY',
    start_time: dateFrom,
    end_time: dateTo,
    status: 'AUDITING',
    keyword: item_name,
    branch_name: user.branchName,
    ...askingBranch(),
    select_branch_num: branch_num,
    apply_positem_creator: unionUser.name,
  });
  return waiting.filter(({ pos_item_dto }) => pos_item_dto?.item_name === item_name);
}

export const createNewProductApplication = (form: ApplicationForm): Promise<unknown> =>
  createApplication({
    name: `companyApplication/${form.item_name}`,
    find: (at) => waitingFor(form, at),
    numberOf: ({ apply_positem_fid }) => apply_positem_fid,
    create: () => create(form),
    change: ({ apply_positem_fid: apply_id }) => updateNewProductApplication({ ...form, apply_id }),
  });
export const deleteNewProductApplicationById = once(
  applications.post<unknown, AskingBranch & { apply_id: number }>('delete.new', {
    right: baseRight(DELETE_APPLICATIONS),
  }),
);

/** Returns the template for the user's applications, if there is one. */
export const getNewProductionTemplate = applications.post<StoredApplication | undefined, number>('template.read', {
  write: (company_user_id) => ({ company_user_id }),
});
export const saveNewProductionTemplate = applications.post<
  unknown,
  Omit<ApplicationForm, 'company_user_id'> & { company_user_id: number }
>('template.save', asEdited);

/** Accepts an application and creates the goods. Refuses a code or barcode that other goods have. */
export const passNewProductApplication = once(applications.post<unknown, ApplicationForm>('pass.new', asDecided));
/** Approves an application without making its goods. @public */
export const passOnlyNewProductApplication = applications.post<unknown, ApplicationForm>('pass.only.new');
/** Creates the goods with a new code and barcode by the company's rules. */
export const regenerateAndTryPass = once(applications.post<unknown, ApplicationForm>('generate.new', asDecided));
/** Rejects an application. The reason can have 120 characters. */
export const rejectNewProductApplication = once(
  applications.post<unknown, ApplicationForm & { reject_reason: string }>('reject.new', asDecided),
);

// The lock of an application in its editor

const operator = backOffice('/vireon-base/quorix.base.operator.', 'result');

interface Lock {
  applyId: number;
  userName: string;
}
/** The lock is sent in the address. The braces are part of its key. */
const named = {
  write: () => undefined,
  query: ({ applyId, userName }: Lock) => ({ key: `ITEM_APPLY:{${applyId}}`, value: userName }),
};
const check = operator.post<string | undefined, Lock>('lock.check', named);
const lock = operator.post<unknown, Lock>('lock', named);
const unlock = operator.post<unknown, Lock>('unlock', named);

/** Returns the name of the user who has locked the application, or nothing when it is free. */
export const newProductLockCheck = (applyId: number, userName: string) => check({ applyId, userName });
export const newProductLock = (applyId: number, userName: string) => lock({ applyId, userName });
export const newProductUnlock = (applyId: number, userName: string) => unlock({ applyId, userName });
