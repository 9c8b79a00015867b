import type { DateRange } from '#/services/dates/periods';
import { type FundCondition, type FundQueryForm, where } from '#/services/fund/fundQuery';
import { type ContactPage, type ContactSummary, getContactBills } from '#/trade/fund/contact/contactService';
import { type Holder, heldBy } from '#/trade/fund/contact/holder';

/** A query of the current account. */
export interface AccountQuestion extends Holder {
  businessType: string;
  range: DateRange;
}

/** The figures before the fund server has answered. */
export const NO_SUMMARY: ContactSummary = {
  amount: 0,
  frozen_amount: 0,
  balance: 0,
  start_amount: 0,
  end_amount: 0,
  receivable_amount_sum: 0,
  payable_amount_sum: 0,
  receipt_amount_sum: 0,
  payment_amount_sum: 0,
  total_amount_response_list: [],
};

const conditionsOf = ({ businessType, range, ...holder }: AccountQuestion): FundCondition[] => [
  where('audit_at', 'BETWEEN', [range.start, range.end]),
  where('business_type', 'EQUAL', businessType),
  ...heldBy(holder),
];

/** Reads a page of documents, with the figures of the whole account in that period. */
export const findDocuments = async (
  question: AccountQuestion,
  page: Pick<FundQueryForm, 'page' | 'size'>,
): Promise<ContactPage> => {
  // Without a business type the fund server would answer for all of them.
  if (!question.businessType) return {};
  const { responses, ...found } = (await getContactBills({ ...page, query_dtos: conditionsOf(question) })) ?? {};
  return { ...found, responses: responses && { ...NO_SUMMARY, ...responses } };
};

/** Reads only the figures. They come with every page, so the smallest page is asked for. */
export const readSummary = async (question: AccountQuestion): Promise<ContactSummary> =>
  (await findDocuments(question, { page: 1, size: 1 })).responses ?? NO_SUMMARY;
