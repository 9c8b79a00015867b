import { confirm } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { alike, holdsSent } from '#/documents/alike';
import { member } from '#/documents/attempt';
import { confirmKnowing } from '#/documents/auditQuestion';
import { savedAs, showResult } from '#/documents/resultPage';
import type { Saved, SavedKind } from '#/documents/savedKind';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { daysAround } from '#/services/dates/daysAround';
import { lineKey } from '#/services/documents/lineKey';
import { messageOf } from '#/services/http/reply';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { variantNum } from '#/trade/till/posVariant';
import { noTags, type PriceTagDraft, type PriceTagLine, priceTagDraft } from '#/trade/till/priceTag/priceTagDraft';
import { MOST_TAGS, mayUseTags, partTags, tagsOf, wantedTags } from '#/trade/till/priceTag/priceTagRequest';
import {
  priceTagRequestAudit,
  priceTagRequestPage,
  priceTagRequestRead,
  priceTagRequestSave,
} from '#/trade/till/priceTag/priceTagRequestService';
import { retailDays } from '#/trade/till/retailDays';

const onWire = (line: PriceTagLine) => ({
  pos_variant_num: variantNum(line),
  price_tag_detail_copies: line.itemAmount,
});

/** How a request is saved. Saved requests can't be changed. */
export const priceTagKind: SavedKind<PriceTagDraft, string | number> = {
  number: member('number'),
  savesOnce: true,
  checks: [
    // Divides tags into several requests if they are too many for one print. The rest stays in the draft.
    async (draft, { isAsked }) => {
      const { now, later } = partTags(draft.details);
      const { facts } = wantedTags(now.map(({ itemAmount }) => itemAmount));
      const isSure =
        isAsked ||
        (await confirmKnowing(
          $t({ defaultMessage: '是否确认提交价签申请单?' }),
          {
            facts,
            warnings: [
              later.length > 0 &&
                $t(
                  { defaultMessage: '单次最多打印{most}张，本次提交前{most}张，其余留在清单中，请再次提交' },
                  { most: MOST_TAGS },
                ),
            ],
          },
          { title: $t({ defaultMessage: '提交价签申请单' }) },
        ));
      return isSure && { doc: { ...draft, details: now }, next: 'goOn' };
    },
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
  numberIn: (number) => number,
  cleared(draft) {
    const { later } = partTags(draft.details);
    return later.length ? { ...draft, details: later, number: undefined, attempt: undefined } : noTags;
  },
  async find({ details }, at) {
    const { branchNum } = getSession().user;
    const wanted = details.map((line) => `${lineKey(line)}x${line.itemAmount}`);
    const requests = await priceTagRequestPage({
      ...retailDays(...daysAround(at), 'date_time'),
      page_number: 1,
      page_size: 100,
      orders: [{ direction: 'DESC', property: 'price_tag_request_create_time' }],
      applied_branch_nums: [branchNum],
      price_tag_request_id: '',
    });
    const sent = { branch: { branch_num: branchNum }, wanted };
    // Rows of the list may lack their goods.
    return alike(requests, 'price_tag_request_fid', async ({ price_tag_request_fid }) => {
      const request = await priceTagRequestRead(price_tag_request_fid);
      if (!request || request.state === 'CANCELED') return false;
      return holdsSent({ ...request, wanted: tagsOf(request).map((tag) => `${lineKey(tag)}x${tag.copies}`) }, sent);
    });
  },
};

/**
 * Asks whether to audit the saved request, until the audit succeeds or the user declines. A second press on "审核"
 * doesn't save again.
 */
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

type More = Pick<Parameters<typeof showResult>[0], 'document' | 'replaces'> & {
  /** The number of a request that can be printed now. */
  prints?: string | false;
};

export const showPriceTagDone = ({ prints, ...more }: More = {}): void =>
  showResult({
    again: [
      { route: 'retail/pos-price-tag/orders' },
      ...(prints
        ? [
            {
              text: $t({ defaultMessage: '打印价签' }),
              route: 'retail/pos-price-tag/orders-detail',
              params: { id: prints, prints: true },
            } as const,
          ]
        : []),
    ],
    ...more,
  });

interface Options {
  /** Called when the user presses "返回" in the question about the audit. */
  leave: () => void;
  /** Offers the audit without checking the user's rights, as the back office checks them. */
  alwaysOffersAudit?: boolean;
}

/** Saves the requested tags and offers their audit. */
export function usePriceTagSubmit({ leave, alwaysOffersAudit = false }: Options): () => Promise<void> {
  const finish = async (saved: Saved<PriceTagDraft, string | number>) => {
    // Tags that are added from now on belong to another request.
    saved.clear();
    const mayAudit = alwaysOffersAudit || mayUseTags('价签申请单-审核');
    const audit = mayAudit && (await offerAudit(saved.number));
    if (mayAudit && !audit) return leave();
    const open = (id: string) => navigate('retail/pos-price-tag/orders-detail', { id });
    showPriceTagDone({
      document: savedAs(priceTagDraft, { ...saved, how: { audit } }, open),
      prints: audit && mayUseTags('价签打印-查询') && saved.number,
    });
  };
  const submit = useDocumentSubmit(priceTagKind, priceTagDraft, (saved) => void finish(saved));
  return () => submit({ audit: false });
}
