import { type FilePart, fileForm } from '#/services/http/fileForm';
import type { RequestOptions } from '#/services/http/httpClient';
import { type MallEnvelope, type MallOption, type MallPaging, mall, whole } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';

interface Named {
  id: number;
  name: string;
}

const optionOf = ({ id, name }: Named): MallOption => ({ label: name, value: id });

// Options of promotion forms

interface CouponQuery extends MallPaging {
  except_categories?: string[];
  enable?: boolean;
  select_coupon_ids?: number[];
  /** The coupon of the edited promotion, which stays available. */
  select_coupon_id?: number;
}
export const couponLabelPage = mall.postList<MallOption, CouponQuery>('coupontype.page', {
  read: (coupons: Named[], { select_coupon_ids = [], select_coupon_id }) =>
    coupons.filter(({ id }) => id === select_coupon_id || !select_coupon_ids.includes(id)).map(optionOf),
});

interface MemberLabel {
  label_id: number;
  label_name: string;
}
export const memberLabelPage = mall.postList<MallOption & { key: number }, MallPaging>('memberlabel.page', {
  read: (labels: MemberLabel[]) =>
    labels.map(({ label_id, label_name }) => ({ key: label_id, label: label_name, value: label_id })),
});

interface PresentQuery extends MallPaging {
  selectedIds?: number[];
  effective_states?: string[];
}
export const presentLabelPage = mall.postList<MallOption, PresentQuery>('present.page', {
  write: ({ selectedIds: _, ...query }) => query,
  read: (presents: Named[], { selectedIds = [] }) =>
    presents.filter(({ id }) => !selectedIds.includes(id)).map(optionOf),
});

export const getMemberList = mall.getList<MallOption>('merchant.viperlevel.find', {
  read: (levels: { name: string; member_level: number }[]) =>
    levels.map(({ name, member_level }) => ({ label: name, value: member_level })),
});

/** A branch of the mall in the form of an option. */
type MallBranch = Named & MallOption & { [field: string]: unknown };
export const getbranches = mall.postList<MallBranch, MallPaging & { enable?: boolean; name?: string }>('branch.page', {
  read: (branches: Named[]) => branches.map((branch) => ({ ...branch, ...optionOf(branch) })),
});

const expressTemplateType = (): Record<string, string> => ({
  UNIFIED: $t({ defaultMessage: '统一运费' }),
  WEIGHT: $t({ defaultMessage: '按重量' }),
  AMOUNT: $t({ defaultMessage: '按件数' }),
});
interface ExpressTemplate {
  id: number;
  template_name: string;
  template_type: string;
}
export const getExpressTemplate = mall.getList<ExpressTemplate & MallOption>('express.template', {
  read: (templates: ExpressTemplate[]) =>
    templates.map((each) => ({
      ...each,
      label: `${each.template_name}(${expressTemplateType()[each.template_type] ?? ''})`,
      value: each.id,
    })),
});

// Pictures and films

export const folderCreate = mall.post<
  MallEnvelope<{ id: number }>,
  { name: string; parent_id: number; type: 'IMAGE' | 'VIDEO' }
>('resource.folder.create', whole);

/** The fields that the object storage requires with a file. `dir` is the folder. */
type StorageSignature = Record<
  'dir' | 'access_id' | 'policy' | 'signature' | 'host' | 'merchant_id' | 'company_id',
  string
>;
/** Reads the signature with which a film is uploaded directly to the object storage. */
export const getOSSSignature = mall.post<StorageSignature, { file_name: string }>('resource.video.signature');

const LARGEST = 10 * 1024 * 1024;
interface MallPicture extends FilePart {
  size?: number;
}
interface Upload {
  files: MallPicture[];
  /** Receives the sent share of the files, from 0 to 1. */
  onProgress?: RequestOptions['onProgress'];
}

/** Returns the text about a picture that is too large for the mall. */
export function tooLarge(files: readonly Pick<MallPicture, 'size'>[]): string | undefined {
  const place = files.findIndex(({ size = 0 }) => size > LARGEST) + 1;
  return place ? $t({ defaultMessage: '第{place}张图片大小已超10M' }, { place }) : undefined;
}

const ACCEPT = { Accept: 'application/json' };
/** Returns the call that uploads files and answers their addresses. */
const upload = (path: string) => {
  const sendForm = mall.postList<string, { form: FormData } & Pick<Upload, 'onProgress'>>(path, {
    headers: ACCEPT,
    write: ({ form }) => form,
    progress: ({ onProgress }) => onProgress,
  });
  return async ({ files, onProgress }: Upload, extra: Record<string, string | number> = {}) => {
    const problem = tooLarge(files);
    if (problem) throw new Error(problem);
    return sendForm({ form: await fileForm(extra, 'files', files), onProgress });
  };
};
export const uploadMallImages = upload('resource.batchsimpleupload');
/** Uploads pictures into the resource library. */
export const uploadImagesToSource = upload('resource.batchupload');
