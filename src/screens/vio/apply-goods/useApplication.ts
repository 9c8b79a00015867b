import { useRef } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { isAllowed } from '#/components/session/isAllowed';
import { showResult } from '#/documents/resultPage';
import { useLostReply } from '#/documents/useLostReply';
import { checkItemcode } from '#/services/goods/goodsInfoService';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  type ApplicationDraft,
  ApplicationState,
  applicationOf,
  type NewGoodsApplication,
} from '#/trade/goods/application/application';
import { auditNewGoodsApplication, isNow, unAuditOrder } from '#/trade/goods/application/applyGoodsService';
import { saveApplication } from '#/trade/goods/application/saveApplication';
import { unitProblem } from '#/trade/goods/goodsUnits';
import { needsDealings } from '#/trade/goods/record/GoodsForm';
import { applicationProblem } from '#/trade/goods/record/goodsChecks';
import { proposeCodes } from '#/trade/goods/record/proposeCodes';
import { barcodeObjection } from '#/trade/goods/takenBarcode';

export const APPLY_EDIT = '新品申请编辑';
export const APPLY_AUDIT = '新品申请审核';

type Step = 'save' | 'approve' | 'reject';

/** How head office answers. */
const ANSWERS = {
  approve: { send: auditNewGoodsApplication, state: ApplicationState.Approved },
  reject: { send: unAuditOrder, state: ApplicationState.Rejected },
};

/** What is in the way of an application: something to know, or a code or barcode that has to be another one. */
interface Findings {
  warning?: string;
  renew?: 'itemBarcode' | 'itemCode';
}

/** Only goods that are taken into the archive need a code of their own. */
async function findingsOn({ itemBarcode, itemCode }: ApplicationDraft, step: Step): Promise<Findings> {
  const warning = itemBarcode ? await barcodeObjection({ itemBarcode }) : undefined;
  if (step !== 'approve') return { warning };
  if (warning && getSession().setting.itemBarcodeCannotRepeat) return { warning, renew: 'itemBarcode' };
  const isTaken =
    !!itemCode &&
    !(await checkItemcode({ itemCode }).then(
      () => true,
      () => false,
    ));
  return { warning, renew: isTaken ? 'itemCode' : undefined };
}

const askAbout = (draft: ApplicationDraft, step: Step, { warning, renew }: Findings): Promise<boolean> => {
  const { itemBarcode = '', itemCode } = draft;
  if (renew === 'itemBarcode')
    return confirm($t({ defaultMessage: '商品条码[{code}]已存在，是否按条码规则重新生成?' }, { code: itemBarcode }));
  if (renew === 'itemCode')
    return confirm($t({ defaultMessage: '商品代码{code}已存在，是否按代码规则重新生成?' }, { code: itemCode }));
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
};

/** The goods with another code or barcode, made by the rules of their category. */
async function renewed(draft: ApplicationDraft, field: Findings['renew']): Promise<ApplicationDraft> {
  if (!field) return draft;
  const wanted = { autoCode: field === 'itemCode', autoBarCode: field === 'itemBarcode' };
  // Without a category the back office numbers the goods.
  const codes = draft.itemCategoryCode ? await proposeCodes(draft.itemCategoryCode, draft.itemCode, wanted) : {};
  return { ...draft, [field]: codes[field] ?? '' };
}

/** Saves an application. Head office approves or rejects it, which saves it first. */
export function useGoodsApplication(order: NewGoodsApplication, draft: ApplicationDraft, onSaved: () => void) {
  // A new application has a number as soon as a save has brought one.
  const number = useRef(order.applyPositemFid);
  const { watch, isUnsure, maySaveAgain } = useLostReply();
  /** An answer without a reply may have arrived: then the goods are in the archive, and a second one would repeat them. */
  const isAnswered = async (step: Step): Promise<boolean> =>
    step !== 'save' && isUnsure() && isNow(ANSWERS[step].state, { ...order, applyPositemFid: number.current });
  const { run: send } = useRequest(
    async (step: Step, { renew }: Findings, itemMemo?: string) => {
      if (await isAnswered(step)) return { hasPictures: true };
      const session = getSession();
      const goods = { ...(await renewed(draft, renew)), ...(itemMemo && { itemMemo }) };
      const numbered = { ...order, applyPositemFid: number.current };
      const application = applicationOf(numbered, goods, needsDealings(session, goods));
      const saved = await watch(saveApplication(application, draft.images, session.user));
      const { applyPositemFid } = saved;
      number.current = applyPositemFid;
      if (step !== 'save') await watch(ANSWERS[step].send({ applyPositemFid }));
      return saved;
    },
    {
      onSuccess: ({ hasPictures }) => {
        onSaved();
        showResult({
          title: $t({ defaultMessage: '操作成功' }),
          message: hasPictures ? undefined : $t({ defaultMessage: '图片上传失败' }),
          again: {
            text: $t({ defaultMessage: '继续操作' }),
            route: 'vio/apply-goods/orders',
          },
          replaces: true,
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
      if (!findings) void send(step, {});
      else if ((await askAbout(draft, step, findings)) && (number.current || (await maySaveAgain())))
        void send(step, findings);
    },
  });

  const submit = (step: 'save' | 'approve') => {
    if (!isAllowed(step === 'approve' ? APPLY_AUDIT : APPLY_EDIT)) return;
    const problem = applicationProblem(draft) ?? unitProblem(draft);
    if (problem) Modal.error(problem);
    else void check(step);
  };
  const reject = () => {
    if (!isAllowed(APPLY_AUDIT)) return;
    Modal.prompt($t({ defaultMessage: '未通过备注' }), (memo) => void send('reject', {}, memo));
  };
  return { submit, reject };
}
