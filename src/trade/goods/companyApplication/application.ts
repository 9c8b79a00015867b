import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession } from '#/services/session/session';
import type {
  BrandRecord,
  DepartmentRecord,
  ExtendedProperty,
  GoodsTagRecord,
  ItemSpec,
  ProductCategory,
  ProductRecord,
  SavedProduct,
} from '#/trade/goods/company/companyGoods';

/**
 * A wish for new goods, with the record that they would get. Whoever passes it makes the goods.
 *
 * `NewProductApplication` is what screens hold, `StoredApplication` what the goods centre answers, and
 * `ApplicationForm` what it is sent.
 */

export enum PosItemStatus {
  AUDITING = 1,
  PASS = 3,
  FAILED = 5,
}
/** The states as lists ask for them. */
export type ItemStatus = keyof typeof PosItemStatus;

/** What an application says beside the goods. */
export interface ApplicationFields {
  /** Absent until the application is saved. */
  apply_id?: number;
  apply_positem_state_code?: PosItemStatus;
  apply_creator?: string;
  apply_create_time?: string;
  /** Who has passed or rejected it. */
  apply_auditor?: string;
  apply_auditor_time?: string;
  /** Why it was rejected. */
  memo?: string;
}

/** The names of `ApplicationFields`, which tell them from the fields of the goods. */
export const APPLICATION_FIELDS = [
  'apply_id',
  'apply_positem_state_code',
  'apply_creator',
  'apply_create_time',
  'apply_auditor',
  'apply_auditor_time',
  'memo',
] as const satisfies (keyof ApplicationFields)[];

/**
 * An application as its editor opens it: the record of goods that have no number yet. `openedValues` makes it ready for
 * the form, with pictures and extended properties.
 */
export interface NewProductApplication extends ProductRecord, ApplicationFields {
  item_num?: undefined;
}

/** The branch that asks, or for which somebody asks. */
export interface AskingBranch {
  branch_num: number;
  /** The branch's id in the user centre. */
  branch_id?: number;
  delivery_center: boolean;
  center_branch_flag: boolean;
}

/** The value of an extended property. `property` comes with some records only. */
interface PropertyValue {
  id: number;
  value?: string;
  property?: Pick<ExtendedProperty, 'sort_num'> & Partial<ExtendedProperty>;
}

type ReadApart =
  | 'item_num'
  | 'item_brand'
  | 'item_department'
  | 'item_category'
  | 'item_specs'
  | 'item_spec_list'
  | 'item_tag_relations'
  | 'material_library_relations'
  | 'extended_property_relation_list';

export interface StoredApplication extends Omit<ProductRecord, ReadApart>, ApplicationFields {
  item_brand?: BrandRecord;
  item_department?: DepartmentRecord;
  item_category?: ProductCategory;
  spec_list?: ItemSpec[];
  tags?: GoodsTagRecord[];
  material_libraries?: { id: number; url: string }[];
  extended_property_list?: PropertyValue[];
}

type SentApart =
  | 'item_num'
  | 'item_spec_list'
  | 'item_tag_relation_list'
  | 'material_list'
  | 'extended_property_relation_list'
  | 'branch_num';

export interface ApplicationForm extends Omit<SavedProduct, SentApart>, ApplicationFields, AskingBranch {
  apply_branch_id?: number;
  spec_list: ItemSpec[];
  /** Ids of the tags. */
  tag_list: number[];
  /** Ids of the pictures. */
  material_list: number[];
  extended_property_list: Pick<PropertyValue, 'id' | 'value'>[];
}

/** An application in a list. */
export interface ApplicationRow {
  /** The `apply_id` of the application. */
  apply_positem_fid: number;
  apply_positem_state_code: PosItemStatus;
  apply_positem_create_time?: string;
  branch_name?: string;
  pos_item_dto?: {
    item_name?: string;
    store_item_pinyin?: string;
    /** The number of the goods type. */
    item_type?: number;
    item_code?: string;
    item_barcode?: string;
    /** Why the application was rejected. */
    item_memo?: string;
  };
}

/** The branch as the goods centre wants it named: the user's own one unless another is given. */
export function askingBranch(branchNum = getSession().user.branchNum): AskingBranch {
  const { user, basicData } = getSession();
  const own = branchNum === user.branchNum ? user : undefined;
  const branch = basicData.allActiveBranchs.find((each) => each.branchNum === branchNum) ?? own;
  return {
    branch_num: branchNum,
    branch_id: branch?.branchUserCenterId,
    delivery_center: !!branch?.branchRdc,
    center_branch_flag: branchNum === HEAD_OFFICE,
  };
}
