import { useRef } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { isAllowed } from '#/components/session/isAllowed';
import { openTry, sendNoted } from '#/documents/lostReply';
import { showDone } from '#/documents/resultPage';
import { checkBarcode, checkItemcode, generateItemCode } from '#/services/goods/goodsInfoService';
import { generateBarCode } from '#/services/goods/goodsService';
import { isSupermarket } from '#/services/session/productLine';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  applicationOf,
  type GoodsApplicationDraft,
  GoodsApplicationState,
  type NewGoodsApplication,
} from '#/trade/goods/application/application';
import { auditNewGoodsApplication, findInState, unAuditOrder } from '#/trade/goods/application/applyGoodsService';
import { saveApplication } from '#/trade/goods/application/saveApplication';
import { unitProblem } from '#/trade/goods/goodsUnits';
import { needsDealings } from '#/trade/goods/record/GoodsForm';
import { goodsApplicationProblem } from '#/trade/goods/record/goodsChecks';
import { withDefaultGrade } from '#/trade/goods/record/gradeLines';
import { objectionOf } from '#/trade/goods/takenBarcode';

export const APPLY_EDIT = '新品申请编辑';
export const APPLY_AUDIT = '新品申请审核';

type Step = 'save' | 'approve' | 'reject';

/** The answers of the head office. */
const ANSWERS = {
  approve: { send: auditNewGoodsApplication, state: GoodsApplicationState.Approved },
  reject: { send: unAuditOrder, state: GoodsApplicationState.Rejected },
};

type Code = 'itemBarcode' | 'itemCode';

/** The problems of an application: a message, and codes that must be replaced. */
interface Findings {
  warning?: string;
  renew: Code[];
}

/** Returns the problems. Only goods that enter the archive need a code of their own. */
async function findingsOn({ itemBarcode, itemCode }: GoodsApplicationDraft, step: Step): Promise<Findings> {
  const isApproval = step === 'approve';
  const renewsBarcode = isApproval && getSession().setting.itemBarcodeCannotRepeat;
  const warning = itemBarcode ? await objectionOf(checkBarcode({ itemBarcode }), renewsBarcode) : undefined;
  const renew: Code[] = [];
  if (warning && renewsBarcode) renew.push('itemBarcode');
  if (isApproval && itemCode && (await objectionOf(checkItemcode({ itemCode }), true))) renew.push('itemCode');
  return { warning, renew };
}

const renewal = (code: Code, { itemBarcode = '', itemCode }: GoodsApplicationDraft): string =>
  code === 'itemBarcode'
    ? $t({ defaultMessage: '商品条码[{code}]已存在，是否按条码规则重新生成?' }, { code: itemBarcode })
    : $t({ defaultMessage: '商品代码{code}已存在，是否按代码规则重新生成?' }, { code: itemCode });

async function askAbout(draft: GoodsApplicationDraft, step: Step, { warning, renew }: Findings): Promise<boolean> {
  for (const code of renew) if (!(await confirm(renewal(code, draft)))) return false;
  if (renew.length) return true;
  if (step === 'approve')
    return confirm(
      warning
        ? $t({ defaultMessage: '{warning}，是否继续审核?' }, { warning })
        : $t({ defaultMessage: '请确认是否审核通过?' }),
      { title: $t({ defaultMessage: '审核通过' }) },
    );
  return confirm(
    warning
      ? $t({ defaultMessage: '{warning}，是否继续保存?' }, { warning })
      : $t({ defaultMessage: '请确认是否保存商品?' }),
    { title: $t({ defaultMessage: '保存商品' }) },
  );
}

/** Returns new codes by the rules of the category. Without a rule the back office assigns them. */
async function newCodes({ itemCategoryCode, itemCode: held }: GoodsApplicationDraft, renew: Code[]) {
  const codes: { [Key in Code]?: string } = Object.fromEntries(renew.map((code) => [code, '']));
  if (!itemCategoryCode) return codes;
  if (renew.includes('itemCode')) codes.itemCode = (await generateItemCode(itemCategoryCode)) ?? '';
  if (renew.includes('itemBarcode'))
    codes.itemBarcode = (await generateBarCode({ itemCategoryCode, itemCode: codes.itemCode ?? held })) ?? '';
  return codes;
}

interface Options {
  draft: GoodsApplicationDraft;
  change: (update: (draft: GoodsApplicationDraft) => GoodsApplicationDraft) => void;
  onSaved: () => void;
}

/** Saves an application. Head office can approve or reject it, which saves it first. */
export function useGoodsApplication(order: NewGoodsApplication, { draft, change, onSaved }: Options) {
  // The number of the application. A new one gets it from its first save.
  const number = useRef(order.applyPositemFid);
  const answerTo = () => `goodsApplication/${number.current}`;
  /**
   * An answer without a reply may have arrived: then the goods are in the archive, and a second one would make them
   * twice.
   */
  const isAnswered = async (step: Step): Promise<boolean> =>
    step !== 'save' &&
    !!openTry(answerTo()) &&
    !!(await findInState(ANSWERS[step].state, { ...order, applyPositemFid: number.current }));
  const { run: send } = useRequest(
    async (step: Step, renew: Code[], itemMemo?: string) => {
      if (await isAnswered(step)) return { hasPictures: true };
      const session = getSession();
      const renewed = { ...draft, ...(await newCodes(draft, renew)) };
      const goods = isSupermarket() ? withDefaultGrade(renewed) : renewed;
      // The next try uses these codes.
      if (renew.length) change(() => goods);
      const numbered = { ...order, applyPositemFid: number.current };
      const application = applicationOf(
        numbered,
        { ...goods, ...(itemMemo && { itemMemo }) },
        needsDealings(session, goods),
      );
      const saved = await saveApplication(application, draft.images, session.user);
      const { applyPositemFid } = saved;
      number.current = applyPositemFid;
      if (step !== 'save') await sendNoted(answerTo(), {}, () => ANSWERS[step].send({ applyPositemFid }));
      return saved;
    },
    {
      onSuccess: ({ hasPictures }) => {
        onSaved();
        showDone('vio/apply-goods/orders', {
          message: hasPictures ? undefined : $t({ defaultMessage: '图片上传失败' }),
        });
      },
    },
  );
  const find = async (step: Step) => ({
    step,
    findings: (await isAnswered(step)) ? undefined : await findingsOn(draft, step),
  });
  const { run: check } = useRequest(find, {
    onSuccess: async ({ step, findings }) => {
      if (!findings) void send(step, []);
      else if (await askAbout(draft, step, findings)) void send(step, findings.renew);
    },
  });

  const submit = (step: 'save' | 'approve') => {
    if (!isAllowed(step === 'approve' ? APPLY_AUDIT : APPLY_EDIT)) return;
    const problem = goodsApplicationProblem(draft) ?? unitProblem(draft);
    if (problem) Modal.error(problem);
    else void check(step);
  };
  const reject = () => {
    if (!isAllowed(APPLY_AUDIT)) return;
    Modal.prompt($t({ defaultMessage: '未通过备注' }), (memo) => void send('reject', [], memo), { maxLength: 120 });
  };
  return { submit, reject };
}
