import type { ReactNode } from 'react';
import { ActionSheet } from '#/components/overlay/ActionSheet';
import { type DialogType, Modal } from '#/components/overlay/Modal';
import type { PromptOptions } from '#/components/overlay/PromptModal';
import type { TextColor } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Options {
  /** Default: "提示". */
  title?: string;
  type?: DialogType;
  /** The label of the confirming button. Default: "确定". */
  ok?: string;
  /** The label of the other button. Default: "取消". */
  cancel?: string;
  /** A yes loses or doubles something, so the other button is highlighted. */
  isRisky?: boolean;
}

/**
 * Thrown to end a save or step without a message: the user has declined, or an earlier try has done the work already.
 */
export class Stopped extends Error {}

/** Shows buttons with their answers. A press outside the dialog answers `otherwise`. */
const ask = <Answer>(
  content: ReactNode,
  buttons: readonly (readonly [text: string, answer: Answer, colour?: TextColor])[],
  otherwise: Answer,
  { title = $t({ defaultMessage: '提示' }), type }: Pick<Options, 'title' | 'type'> = {},
): Promise<Answer> =>
  new Promise((resolve) =>
    Modal.alert(
      title,
      content,
      buttons.map(([text, answer, colour]) => ({ text, type: colour, onPress: () => resolve(answer) })),
      type,
      { onClose: () => resolve(otherwise) },
    ),
  );

/** Asks a question: `if (await confirm('请确认是否保存?')) …`. A press outside the dialog returns false. */
export const confirm = (content: ReactNode, { ok, cancel, isRisky, ...options }: Options = {}): Promise<boolean> =>
  ask(
    content,
    [
      [cancel ?? $t({ defaultMessage: '取消' }), false, isRisky ? 'primary' : undefined],
      [ok ?? $t({ defaultMessage: '确定' }), true, isRisky ? 'grey' : undefined],
    ],
    false,
    options,
  );

/** Asks before unsaved changes are lost. */
export const mayDropChanges = (): Promise<boolean> =>
  confirm($t({ defaultMessage: '有未保存数据，是否退出？' }), { ok: $t({ defaultMessage: '退出' }) });

/**
 * Answers a question about cancelling with no. In other languages "Cancel" could mean either answer, so it has a text
 * of its own there.
 */
export const leaveIt = (): string =>
  $t({ defaultMessage: '取消', description: 'leaves what the question is about to cancel' });

/** Shows a text, and resolves once the user has read it. */
export const inform = (text: string): Promise<void> =>
  ask(text, [[$t({ defaultMessage: '确定' }), undefined]], undefined);

interface Choice<Value> {
  label: string;
  value: Value;
}

/** Offers a few options, below the name of what they belong to. Returns the value of the chosen one, or undefined. */
export const choose = <Value>(
  title: string,
  options: readonly Choice<Value>[],
  subject?: string,
): Promise<Value | undefined> =>
  new Promise((resolve) =>
    ActionSheet.show(
      { title, subject, options, renderItem: ({ label }) => label, keyExtractor: ({ label }) => label },
      (option) => resolve(option?.value),
    ),
  );

/**
 * Asks for one line of text. `refuse` returns the fault of a text, which keeps the dialog open. Resolves to undefined
 * when the user cancels.
 */
export const askText = (
  title: string,
  { refuse, ...options }: Omit<PromptOptions, 'check' | 'onClosed'> & { refuse?: PromptOptions['check'] } = {},
): Promise<string | undefined> =>
  new Promise((resolve) =>
    Modal.prompt(title, resolve, {
      ...options,
      check: refuse,
      defaultAllowCallback: true,
      onClosed: () => resolve(undefined),
    }),
  );

/** Shows a notice that the user can switch off with "不再提示". Resolves to undefined when the dialog is left. */
export const notice = (text: string, options?: Pick<Options, 'title'>): Promise<'never' | 'once' | undefined> =>
  ask(
    text,
    [
      [$t({ defaultMessage: '不再提示' }), 'never'],
      [$t({ defaultMessage: '确定' }), 'once'],
    ],
    undefined,
    options,
  );
