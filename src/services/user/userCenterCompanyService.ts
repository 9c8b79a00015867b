import { backOffice } from '#/services/http/calls';
import type { ResponseEnvelope } from '#/services/http/reply';

const customize = backOffice('/user-center-v2/quorix.user.customize.config.', 'result');

const HOME_CARDS = 'APP_HOME_CONFIG';

/** A card of the home page: its Chinese name, in every language, and its place from 1. */
export interface HomeCardPlace {
  card_name: string;
  sort_num: number;
}

/** The order of the cards on a user's home page. */
export interface HomepageSetting {
  /** Absent until the user has saved an order. */
  id?: number;
  type?: string;
  content?: HomeCardPlace[];
}

/** Reads the stored order; undefined if the user has never saved one. */
export const getHomepageSetting = customize.post<HomepageSetting | undefined>(`read?type=${HOME_CARDS}`);
export const saveHomepageSetting = customize.post<void, HomepageSetting>('save');
/** Stores the user's order for the whole company. */
export const asyncHomepageSetting = customize.post<void, HomepageSetting>('company.sync');

const center = backOffice('/user-center-v2/quorix.user.', 'result');

/** Reads the name of the company for customers. @public */
export const getCompanyDisplayName = center.post<string>('security.setting.display.name.get');

// People who order for a wholesale client

interface Partner {
  phone: string;
  name: string;
  /** The ids of the roles. */
  roles: number[];
}

interface NewPartner extends Partner {
  /** For a phone number that is new to the user centre. */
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
/** Adds a person who orders for a client. @public */
export const createPartner = center.post<ResponseEnvelope, NewPartner>('company.partner.create', whole);
/** Changes the record of a person who orders for a client. @public */
export const updatePartner = center.post<ResponseEnvelope, ChangedPartner>('company.partner.update', whole);
/** Removes the access of a person who orders for a client. @public */
export const deletePartner = center.post<ResponseEnvelope, { company_user_id: number; app_type: 'VIO' }>(
  'company.partner.delete',
  whole,
);
/** Reads a person who orders for a client. @public */
export const getPartner = center.get<StoredPartner, { company_user_id: number }>('company.partner.read');
/** Reads a page of the persons who order for a client. @public */
export const getPartnerList = center.postList<PartnerRow, { partner_id: number; page: number; size: number }>(
  'company.partner.page',
  { write: (query) => ({ partner_type: 'WHOLESALER', ...query }) },
);
/** Reads the roles for persons who order for a client. @public */
export const getRolelist = center.getList<{ id: number; name: string }>('custom.role.find', {
  write: () => ({ partner_type: 'WHOLESALER' }),
});
