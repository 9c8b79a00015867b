import { confirm } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import { confirmKnowing } from '#/documents/auditQuestion';
import { savedAs, showResult } from '#/documents/resultPage';
import type { Saved, SavedKind } from '#/documents/saveDocument';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { lineKey } from '#/services/documents/lineKey';
import { messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { variantNum } from '#/trade/till/posVariant';
import { type PriceTagDraft, type PriceTagLine, priceTagDraft } from '#/trade/till/priceTag/priceTagDraft';
import { mayUseTags, tagsOf, wantedTags } from '#/trade/till/priceTag/priceTagRequest';
import {
  priceTagRequestAudit,
  priceTagRequestPage,
  priceTagRequestSave,
} from '#/trade/till/priceTag/priceTagRequestService';
import { daysAroundToday, retailDays } from '#/trade/till/retailDays';

const onWire = (line: PriceTagLine) => ({
  pos_variant_num: variantNum(line),
  price_tag_detail_copies: line.itemAmount,
});

/** How a request is saved. It can't be changed afterwards. */
export const priceTagKind: SavedKind<PriceTagDraft, string | number> = {
  number: member('number'),
  savesOnce: true,
  checks: [
    ({ details }, { isAsked }) =>
      isAsked ||
      confirmKnowing(
        $t({ defaultMessage: '是否确认提交价签申请单?' }),
        wantedTags(details.map(({ itemAmount }) => itemAmount)),
        { title: $t({ defaultMessage: '提交价签申请单' }) },
      ),
  ],
  send({ details, webTemplate, memo }) {
    const { branchNum } = getSession().user;
    return priceTagRequestSave({
      branch_num: branchNum,
      out_branch_num: branchNum,
      applied_branch_nums: [branchNum],
      price_tag_request_details: details.map(onWire),
      price_tag_request_report_id: webTemplate?.report_id,
      price_tag_request_memo: memo,
    });
  },
  numberIn: String,
  async find({ details, memo: price_tag_request_memo }) {
    const { branchNum } = getSession().user;
    const wanted = details.map((line) => `${lineKey(line)}x${line.itemAmount}`);
    const requests = await priceTagRequestPage({
      ...retailDays(...daysAroundToday(), 'date_time'),
      page_number: 1,
      page_size: 100,
      orders: [{ direction: 'DESC', property: 'price_tag_request_create_time' }],
      applied_branch_nums: [branchNum],
      price_tag_request_id: '',
    });
    const similar = requests.map((request) => ({
      ...request,
      wanted: tagsOf(request).map((tag) => `${lineKey(tag)}x${tag.copies}`),
    }));
    const branch = { branch_num: branchNum };
    return alike(similar, 'price_tag_request_fid', { branch, price_tag_request_memo, wanted });
  },
};

/** Asks until the saved request is audited, or left as it is. A second "审核" never saves again. */
async function offerAudit(number: string): Promise<boolean> {
  const question = $t({ defaultMessage: '保存成功！是否需要审核单据？' });
  const manner = { ok: $t({ defaultMessage: '审核' }), cancel: $t({ defaultMessage: '返回' }) };
  for (let problem = ''; await confirm([problem, question].filter(Boolean).join('\n'), manner); ) {
    try {
      await during($t({ defaultMessage: '请稍等' }), priceTagRequestAudit(number));
      return true;
    } catch (error) {
      problem = messageOf(error);
    }
  }
  return false;
}

export const showPriceTagDone = (more: Pick<Parameters<typeof showResult>[0], 'document' | 'replaces'> = {}): void =>
  showResult({
    title: $t({ defaultMessage: '操作成功' }),
    again: { text: $t({ defaultMessage: '继续操作' }), route: 'retail/pos-price-tag/orders' },
    ...more,
  });

interface Manner {
  /** Where "返回" leads from the question about the audit. */
  leave: () => void;
  /** Asks about the audit whatever the user's rights are: the back office decides. */
  alwaysOffersAudit?: boolean;
}

/** Saves the tags that are wanted, and offers their audit. */
export function usePriceTagSubmit({ leave, alwaysOffersAudit = false }: Manner): () => Promise<void> {
  const finish = async (saved: Saved<PriceTagDraft, string | number>) => {
    // What is put together from here on is another request.
    saved.clear();
    const mayAudit = alwaysOffersAudit || mayUseTags('价签申请单-审核');
    const audit = mayAudit && (await offerAudit(saved.number));
    if (mayAudit && !audit) return leave();
    const open = (id: string) => navigate('retail/pos-price-tag/orders-detail', { id });
    showPriceTagDone({ document: savedAs(priceTagDraft, { ...saved, how: { audit } }, open) });
  };
  const submit = useDocumentSubmit(priceTagKind, priceTagDraft, (saved) => void finish(saved));
  return () => submit({ audit: false });
}
