import type { ReactNode } from 'react';
import type { ImageSourcePropType } from 'react-native';
import { type ModalAction, type ModalProps, ModalRender } from '#/components/overlay/ModalRender';
import { addOverlay, hasOverlay, removeOverlay } from '#/components/overlay/overlayHost';
import { PromptModal, type PromptOptions } from '#/components/overlay/PromptModal';
import { $t } from '#/services/text/intl';
import edit from '#assets/img/modal-edit.png';
import error from '#assets/img/modal-error.png';
import warning from '#assets/img/modal-warning.png';

export { edit, error, warning };

const pictures = {
  error,
  warning,
  submit: warning,
  clear: warning,
  process: warning,
  reject: warning,
};

/** The kind of a dialog, which decides its picture, or another picture. */
export type DialogType = keyof typeof pictures | Exclude<ImageSourcePropType, string>;

type AlertOptions = Pick<ModalProps, 'maskClosable' | 'autoScrollHeight' | 'onClose'>;

/** The alert opened last, until it is answered. */
let latest: { type: DialogType; key: number } | undefined;

function alert(
  title: string | undefined,
  content: ReactNode,
  actions: ModalAction[] = [],
  type: DialogType = 'warning',
  options: AlertOptions = {},
): void {
  // Requests that fail together show one error. A question that waits for its answer is always shown.
  const isRepeated = type === 'error' && latest?.type === 'error' && hasOverlay(latest.key);
  if (isRepeated && !options.onClose) return;
  const answered = () => {
    if (latest?.key === key) latest = undefined;
  };
  const closed = () => {
    answered();
    options.onClose?.();
  };

  const dialog = (
    <ModalRender
      {...options}
      title={title}
      content={content}
      // A press counts as the answer, so that an error in the action itself is shown.
      actions={actions.map((action) => ({
        ...action,
        onPress: () => {
          answered();
          action.onPress?.();
        },
      }))}
      avatar={typeof type === 'string' ? pictures[type] : type}
      onClose={closed}
      onAnimationEnd={(visible) => visible || removeOverlay(key)}
    />
  );
  const key = addOverlay(dialog, closed);
  latest = { type, key };
}

function showError(message: string): void;
function showError(title: string, message: string): void;
function showError(...texts: string[]): void {
  const [title, message] = texts.length > 1 ? texts : [$t({ defaultMessage: '提示' }), texts[0]];
  alert(title, message, [], 'error');
}

/** Asks for one line of text. */
function prompt(title: string, onChangeText: (text: string) => void, options: PromptOptions = {}): void {
  const key = addOverlay(
    <PromptModal
      {...options}
      title={title}
      onChangeText={onChangeText}
      refuse={(message) => showError(message)}
      onClosed={() => {
        removeOverlay(key);
        options.onClosed?.();
      }}
    />,
  );
}

/** The dialog as a component, and functions that open one from anywhere. */
export const Modal = Object.assign(ModalRender, { alert, error: showError, prompt });
