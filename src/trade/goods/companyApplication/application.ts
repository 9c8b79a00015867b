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
 * An application for new goods, with the record that they will get. Accepting it creates the goods.
 *
 * `NewProductApplication` is used by screens, `StoredApplication` is the reply of the goods centre, and
 * `ApplicationForm` is sent to it.
 */

export enum PosItemStatus {
  AUDITING = 1,
  PASS = 3,
  FAILED = 5,
}
/** The states as list filters. */
export type ItemStatus = keyof typeof PosItemStatus;

/** Fields of an application in addition to the goods. */
export interface ApplicationFields {
  /** Absent before the first save. */
  apply_id?: number;
  apply_positem_state_code?: PosItemStatus;
  apply_creator?: string;
  apply_create_time?: string;
  /** The user who accepted or rejected the application. */
  apply_auditor?: string;
  apply_auditor_time?: string;
  /** The reason for a rejection. */
  memo?: string;
}

/** The names of `ApplicationFields`, to separate them from the fields of the goods. */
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
 * An application for its editor: the record of goods that have no number yet. `openedValues` converts it for the form,
 * with pictures and additional attributes.
 */
export interface NewProductApplication extends ProductRecord, ApplicationFields {
  item_num?: undefined;
}

/** The branch of the application. */
export interface AskingBranch {
  branch_num: number;
  /** The id of the branch in the user centre. */
  branch_id?: number;
  delivery_center: boolean;
  center_branch_flag: boolean;
}

/** The value of an additional attribute. Some records lack `property`. */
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
    /** The reason for a rejection. */
    item_memo?: string;
  };
}

/** Returns the branch in the form of the goods centre. Default: the user's own branch. */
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
