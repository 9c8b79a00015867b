import type { PriceTagField } from '#/devices/labels/priceTagTemplateEngine';
import { backOffice } from '#/services/http/calls';
import { convertCase } from '#/services/http/convertCase';
import { getSession } from '#/services/session/session';

const base = backOffice('/vireon-base/quorix.base.business.item.price.tag.', 'result');
const retail = backOffice('/vireon-retail/quorix.retail.business.', 'result');
const center = backOffice('/vireon-center/other/quorix.basic.', 'content');

const forBook = { headers: () => ({ 'Book-Code': getSession().user.bookCode }) };

export interface PriceTagCopies {
  item_num: number;
  item_grade_num?: number;
  /** The number of labels. */
  print_nums: number;
}

/** Prepares goods for printing, and answers the address of their data. */
export const basePriceTagPrint = base.post<string, { branch_num: number; price_tags: PriceTagCopies[] }>('print');
export const getTemplateFromBase = base.get<
  { report_json?: string; item_json?: string } | undefined,
  { reportId: string; ossKey: string; type: 'APP价签打印' }
>('json.find', forBook);
/** Fields that can be printed have a value, which may be null. Groups of fields have none. */
const fieldsForBook = { ...forBook, keepsNulls: true };
export const getTemplateFieldsFromBase = base.getList<PriceTagField>('type', fieldsForBook);
export const getTemplateFields = center.getList<PriceTagField, { type: string; reportId: string }>('appPriceTag.type', {
  ...fieldsForBook,
  read: (fields: object[]) => convertCase<PriceTagField>(fields),
});
/** Whether the template has the standard form. */
export const priceTagVersionRead = retail.get<boolean, { report_id: string }>('tamblopricetag.version.read');
export const reportFormatParamRead = retail.get<
  { report_json?: string } | undefined,
  { report_id: string; report_type: string }
>('reportformatparam.read');
