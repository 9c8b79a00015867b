import { APP_TYPE_VIO } from '#/services/platform/appConstants';
import { defineSlice, replaceState } from '#/services/session/slice';

/** The organisation of the fund service that the user acts for. */
export interface FundGroup {
  group_id: number | string;
  group_name: string;
  settle_type?: string;
  /** The settlement unit of the requested branch or partner. */
  unit_id?: number | string;
}

type MallRight = { name: string };

/** The online-mall account behind the user. */
export interface MallUser {
  versionAuthority?: {
    /** The rights of the user, and the functions of the mall's edition. */
    authorities?: MallRight[];
    system_authorities?: MallRight[];
    /** The user's rights as the mall delivers them. */
    user_authorities?: MallRight[];
    version?: string;
  };
  /** The request to the mall has failed. */
  is_error?: boolean;
}

/** The user's record in the user centre, the service for persons and companies. */
export interface UnionUser {
  id: number;
  phone: string;
  fullname: string;
  name: string;
  display_name?: string;
  /** Such as "OWNER", "ADMIN" or "PARTNER". */
  type?: string;
  /** Names of the fund rights. */
  authorities: string[];
  /** The id of the person across companies. */
  user_id: number;
  /** The apps that the company has bought and this user may use. */
  app_types: string[];
  hidden_app_types: string[];
  company: { id: number; name: string; new_interface_flag: boolean };
  branch: { id: number; name: string; code: string; system_id: number; region_id: number };
  simple_roles: { id: number; name: string }[];
  branch_ids: number[];
  /** App type to the names of the rights held for it. */
  auth: Record<string, Set<string>>;
  all_branch_region: boolean;
  simple_user: { fullname: string; phone: string };
  partner_id?: number;
  /** Form "UTC+08:00". */
  time_zone_offset?: string;
  time_zone_name?: string;
  zorvaneUserV2?: MallUser;
  group?: FundGroup;
}

/** Whether the company runs its shops with the back office. Others only have the mall or the fund service. */
export const keepsShops = ({ app_types }: Pick<UnionUser, 'app_types'>): boolean => app_types.includes(APP_TYPE_VIO);

const initialState: UnionUser = {
  id: 0,
  phone: '',
  fullname: '',
  name: '',
  authorities: [],
  user_id: 0,
  app_types: ['VIO', 'ZOR'],
  hidden_app_types: [],
  company: { id: 0, name: '', new_interface_flag: false },
  branch: { id: 0, name: '', code: '', system_id: 0, region_id: 0 },
  simple_roles: [],
  branch_ids: [],
  auth: {},
  all_branch_region: false,
  simple_user: { fullname: '', phone: '' },
};

export const unionUserSlice = defineSlice({
  key: 'unionUser',
  name: 'union-user',
  initialState,
  reducers: { setUnionUser: replaceState<UnionUser> },
});

export const { setUnionUser } = unionUserSlice.actions;
