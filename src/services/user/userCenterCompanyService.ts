import { backOffice } from '#/services/http/calls';
import type { ResponseEnvelope } from '#/services/http/reply';

const customize = backOffice('/user-center-v2/quorix.user.customize.config.', 'result');

const HOME_CARDS = 'APP_HOME_CONFIG';

/** A card of the home page, known by its Chinese name in every language, and its place from 1. */
export interface HomeCardPlace {
  card_name: string;
  sort_num: number;
}

/** In which order a user's home page shows its cards. */
export interface HomepageSetting {
  /** Absent until the user has saved an order. */
  id?: number;
  type?: string;
  content?: HomeCardPlace[];
}

/** Nothing when the user has never saved one. */
export const getHomepageSetting = customize.post<HomepageSetting | undefined>(`read?type=${HOME_CARDS}`);
export const saveHomepageSetting = customize.post<void, HomepageSetting>('save');
/** Gives everybody in the company the saved order. */
export const asyncHomepageSetting = customize.post<void, HomepageSetting>('company.sync');

const center = backOffice('/user-center-v2/quorix.user.', 'result');

/** What the company is called in front of customers. @public */
export const getCompanyDisplayName = center.post<string>('security.setting.display.name.get');

// People who order for a wholesale client

interface Partner {
  phone: string;
  name: string;
  /** Ids of what they may do. */
  roles: number[];
}

interface NewPartner extends Partner {
  /** For a phone number that the user centre doesn't know yet. */
  password?: string;
  id?: number;
  /** The wholesale client's id in the user centre. */
  partner_id: number;
  app_type: 'VIO';
  migrate_flag: true;
}

interface ChangedPartner extends Omit<NewPartner, 'migrate_flag'> {
  company_user_id: number;
}

interface PartnerRow {
  id: number;
  name: string;
  phone: string;
}

interface StoredPartner {
  name: string;
  phone: string;
  simple_roles: { id: number }[];
  simple_user: { phone: string };
}

const whole = { payload: 'envelope' } as const;

/** Succeeds for the phone number of a known user, and fails for any other. @public */
export const checkPhone = center.get<ResponseEnvelope, { phone: string }>('user.check', whole);
/** Adds somebody who orders for a client. @public */
export const createPartner = center.post<ResponseEnvelope, NewPartner>('company.partner.create', whole);
/** Changes the record of somebody who orders for a client. @public */
export const updatePartner = center.post<ResponseEnvelope, ChangedPartner>('company.partner.update', whole);
/** Takes the access from somebody who orders for a client. @public */
export const deletePartner = center.post<ResponseEnvelope, { company_user_id: number; app_type: 'VIO' }>(
  'company.partner.delete',
  whole,
);
/** Reads one of those who order for a client. @public */
export const getPartner = center.get<StoredPartner, { company_user_id: number }>('company.partner.read');
/** Reads a page of those who order for a client. @public */
export const getPartnerList = center.postList<PartnerRow, { partner_id: number; page: number; size: number }>(
  'company.partner.page',
  { write: (query) => ({ partner_type: 'WHOLESALER', ...query }) },
);
/** Reads the roles that they can have. @public */
export const getRolelist = center.getList<{ id: number; name: string }>('custom.role.find', {
  write: () => ({ partner_type: 'WHOLESALER' }),
});
