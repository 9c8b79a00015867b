import { confirm, Stopped } from '#/components/overlay/ask';
import { confirmKnowing } from '#/documents/auditQuestion';
import type { SliceOf } from '#/documents/documentStore';
import { centerLock, type Opening } from '#/documents/openDocument';
import type { Step } from '#/documents/steps';
import { messageOf } from '#/services/http/reply';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { readTagGoods, type TagGoods } from '#/trade/till/priceTag/priceTagGoods';
import { showPriceTagDone } from '#/trade/till/priceTag/priceTagKind';
import { mayUseTags, type PriceTagRequest, tagsOf, wantedTags } from '#/trade/till/priceTag/priceTagRequest';
import {
  priceTagRequestAudit,
  priceTagRequestCancel,
  priceTagRequestPrint,
  priceTagRequestRead,
} from '#/trade/till/priceTag/priceTagRequestService';
import { printPriceTags } from '#/trade/till/priceTag/printPriceTags';

/** A saved request with the current data of its goods. */
export interface SavedRequest {
  request: PriceTagRequest;
  tags: TagGoods[];
}

const noRequest: SavedRequest = { request: { price_tag_request_fid: '', state: 'CREATED' }, tags: [] };
/** Saved requests are read-only, so no action changes this slice. */
const savedRequestSlice: SliceOf<SavedRequest> = {
  key: 'savedPriceTagRequest',
  initialState: noRequest,
  reducer: (held = noRequest) => held,
  stored: false,
  stamped: false,
};

/** Returns the branch whose prices are printed, which is the one that created the request. */
const branchOf = ({ branch }: PriceTagRequest): number => branch?.branch_num ?? getSession().user.branchNum;

export const savedRequestOpening = (fid: string): Opening<SavedRequest> => ({
  slice: savedRequestSlice,
  key: fid,
  async read() {
    const request = await priceTagRequestRead(fid);
    if (!request) throw new Error($t({ defaultMessage: '未查询到价签申请单{fid}' }, { fid }));
    return { request, tags: await readTagGoods(branchOf(request), tagsOf(request)) };
  },
  lock: centerLock('RETAIL-价签申请单', fid),
  isEditable: ({ request }) => request.state === 'CREATED',
});

/** Repeats a failed report, so that the tags aren't printed a second time. */
async function reportPrinted(fid: string): Promise<void> {
  for (;;) {
    try {
      await priceTagRequestPrint(fid);
      return;
    } catch (error) {
      const problem = messageOf(error);
      const question = $t({ defaultMessage: '价签已打印，但打印状态未更新：{problem}' }, { problem });
      if (!(await confirm(question, { ok: $t({ defaultMessage: '重试' }) }))) throw new Stopped();
    }
  }
}

const printedAll = () =>
  confirm($t({ defaultMessage: '价签是否已全部打印?' }), {
    ok: $t({ defaultMessage: '已打印' }),
    cancel: $t({ defaultMessage: '未打印' }),
  });

/** Steps for a saved request, depending on its state and the user's rights. */
export const requestSteps: Record<'cancel' | 'audit' | 'print', Step<SavedRequest>> = {
  cancel: {
    get text() {
      return $t({ defaultMessage: '作废' });
    },
    isOffered: ({ request: { state } }) => ['CREATED', 'AUDITED'].includes(state) && mayUseTags('价签申请单-编辑'),
    checks: [() => confirm($t({ defaultMessage: '是否确认作废' }), { ok: $t({ defaultMessage: '确认' }) })],
    act: ({ request }) => priceTagRequestCancel(request.price_tag_request_fid),
    after: () => showPriceTagDone({ replaces: true }),
  },
  audit: {
    get text() {
      return $t({ defaultMessage: '审核' });
    },
    isOffered: ({ request: { state } }) => state === 'CREATED' && mayUseTags('价签申请单-审核'),
    checks: [
      ({ request }) =>
        confirmKnowing(
          $t({ defaultMessage: '是否确认审核' }),
          wantedTags(tagsOf(request).map(({ copies }) => copies)),
          {
            ok: $t({ defaultMessage: '确认' }),
          },
        ),
    ],
    act: ({ request }) => priceTagRequestAudit(request.price_tag_request_fid),
  },
  print: {
    get text() {
      return $t({ defaultMessage: '打印价签' });
    },
    isOffered: ({ request: { state } }) => ['AUDITED', 'PRINTED'].includes(state) && mayUseTags('价签打印-查询'),
    async act({ request, tags }) {
      const branchNum = branchOf(request);
      const branch = getSession().user.branchs.find((each) => each.branchNum === branchNum);
      const isSure = await printPriceTags({ branchNum, branchName: branch?.branchName ?? '', tags, asksFirst: true });
      if (request.state === 'PRINTED') return;
      if (!isSure && !(await printedAll())) throw new Stopped();
      await reportPrinted(request.price_tag_request_fid);
    },
  },
};
