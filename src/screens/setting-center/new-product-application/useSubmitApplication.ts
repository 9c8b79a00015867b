import { useRef } from 'react';
import { Keyboard } from 'react-native';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { takeOnce } from '#/documents/takeOnce';
import { messageOf } from '#/services/http/reply';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { checkBarCodesIsRepeated } from '#/trade/goods/company/newGoodsInfoService';
import { productProblem } from '#/trade/goods/company/productChecks';
import { storedPictures } from '#/trade/goods/company/storedPictures';
import type { ProductEditor } from '#/trade/goods/company/useProductEditor';
import {
  type ApplicationForm,
  askingBranch,
  type NewProductApplication,
  PosItemStatus,
} from '#/trade/goods/companyApplication/application';
import {
  type ApplicationValues,
  type CompanyApplicationStep,
  checkPassResult,
  companyApplicationForm,
  stepQuestion,
  templateForm,
} from '#/trade/goods/companyApplication/editorForm';
import {
  createNewProductApplication,
  getNewProductApplicationById,
  passNewProductApplication,
  regenerateAndTryPass,
  rejectNewProductApplication,
  saveNewProductionTemplate,
  updateNewProductApplication,
} from '#/trade/goods/companyApplication/newProductApplicationService';
import { readProductApplication } from '#/trade/goods/companyApplication/openApplication';

/**
 * Approves or rejects an application. An earlier try without a reply may have done so: then the goods have a code, and
 * a new one would make them twice.
 */
const decide = async (decision: Promise<unknown>, { apply_id }: ApplicationForm, state: PosItemStatus) => {
  await takeOnce(
    decision,
    async () => !!apply_id && (await getNewProductApplicationById(apply_id))?.apply_positem_state_code === state,
  );
};

interface Options {
  /** Whether the form has the supplier of the shops. */
  hasSupplier: boolean;
  onCreated: () => void;
  /** Receives the current application, or undefined if it can't be read. */
  onUpdated: (application: NewProductApplication | undefined) => void;
  onPassed: () => void;
  onRejected: () => void;
  onTemplate: () => void;
}

/** Saves, approves or rejects an application, or stores it as the template for the user's next ones. */
export function useSubmitApplication(
  { latest, toSave, complete, context }: ProductEditor<ApplicationValues>,
  { hasSupplier, onCreated, onUpdated, onPassed, onRejected, onTemplate }: Options,
) {
  const { settings } = context;

  /** Stores the pictures and returns the application in the form of a save. */
  const formOf = async (): Promise<ApplicationForm> => {
    const held = await toSave();
    const images = await storedPictures(held.images);
    if (images !== held.images) complete({ images });
    return companyApplicationForm(
      { ...held, images },
      { properties: settings.property_list, userId: getSession().unionUser.id, branch: askingBranch() },
    );
  };
  const toast = $t({ defaultMessage: '提交中' });

  const { run: create } = useRequest(async () => createNewProductApplication(await formOf()), {
    toast,
    onSuccess: onCreated,
  });
  const { run: update } = useRequest(
    async (applyId: number) => {
      await updateNewProductApplication(await formOf());
      return readProductApplication(applyId, settings).catch(() => undefined);
    },
    { toast, onSuccess: onUpdated },
  );
  const { run: reject } = useRequest(
    async (reject_reason: string) => {
      const form = await formOf();
      await decide(rejectNewProductApplication({ ...form, reject_reason }), form, PosItemStatus.FAILED);
    },
    { toast, onSuccess: onRejected },
  );
  const { run: keep } = useRequest(
    async () => saveNewProductionTemplate(templateForm(await formOf(), getSession().unionUser.id)),
    { toast, onSuccess: onTemplate },
  );
  const { run: pass } = useRequest(
    async (step: 'pass' | 'repass') => {
      const send = step === 'pass' ? passNewProductApplication : regenerateAndTryPass;
      const form = await formOf();
      await decide(send(form), form, PosItemStatus.PASS);
    },
    {
      toast,
      onSuccess: onPassed,
      onError: async (error) => {
        const { text, renews } = checkPassResult(messageOf(error), latest.current, settings);
        if (!renews) Modal.error(text);
        else if (await confirm(text)) handleSubmit('repass');
      },
    },
  );

  /** Kept for the next try after a failed rejection. */
  const reason = useRef('');
  const askReason = () =>
    Modal.prompt(
      $t({ defaultMessage: '商品驳回' }),
      (text) => {
        reason.current = text.trim();
        if (reason.current) void reject(reason.current);
      },
      {
        defaultValue: reason.current,
        defaultAllowCallback: true,
        placeholder: $t({ defaultMessage: '请输入原因' }),
        maxLength: 120,
        required: true,
        requiredMsg: $t({ defaultMessage: '请输入原因' }),
      },
    );

  const ask = async (step: Exclude<CompanyApplicationStep, 'repass'>) => {
    const { title, text } = stepQuestion(step, latest.current);
    if (!(await confirm(text, { title }))) return;
    const { apply_id } = latest.current;
    if (step === 'reject') askReason();
    else if (step === 'pass') void pass('pass');
    else if (apply_id) void update(apply_id);
    else void create();
  };

  /** Some companies allow shared barcodes, after a question. */
  const { run: passWithBarcode } = useRequest(checkBarCodesIsRepeated, {
    onSuccess: async (repeated) => {
      const question = $t(
        { defaultMessage: '商品条码【{code}】已存在，是否继续审核？' },
        { code: latest.current.bar_code ?? '' },
      );
      if (!repeated.length || (await confirm(question))) void ask('pass');
    },
  });

  const handleSubmit = (step: CompanyApplicationStep): void => {
    // On phones a press leaves the focus in the field, but a barcode is checked when the field loses it.
    Keyboard.dismiss();
    const { bar_code } = latest.current;
    const problem = productProblem(latest.current, context, hasSupplier);
    if (problem) Modal.error(problem);
    else if (step === 'repass') void pass(step);
    else if (step === 'pass' && bar_code && !settings.bar_unique_check)
      void passWithBarcode({ bar_codes: [bar_code.trim()] });
    else void ask(step);
  };

  return {
    handleSubmit,
    async saveTemplate() {
      if (await confirm($t({ defaultMessage: '保存模板?' }))) void keep();
    },
  };
}
