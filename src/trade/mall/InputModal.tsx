import type { ComponentProps } from 'react';
import { Button } from '#/components/button/Button';
import { askText } from '#/components/overlay/ask';
import type { PromptOptions } from '#/components/overlay/PromptModal';
import { $t } from '#/services/text/intl';

interface Props extends Pick<PromptOptions, 'note' | 'placeholder' | 'maxLength' | 'keyboardType' | 'selectsText'> {
  /** The initial text. */
  value?: string;
  onChangeText?: (text: string) => void;
  /** Ignores an empty text. */
  required?: boolean;
  editable?: boolean;
  modalTitle?: string;
  buttonText?: string;
  buttonType?: ComponentProps<typeof Button>['type'];
  /** The button has the height of others, instead of being a small one. */
  noSize?: boolean;
}

/** A button that asks for a reason. */
export function InputModal({
  value,
  onChangeText,
  required = false,
  editable = true,
  modalTitle = $t({ defaultMessage: '输入原因' }),
  buttonText = $t({ defaultMessage: '取消发货' }),
  buttonType = 'warning',
  noSize = false,
  ...field
}: Props) {
  const ask = async () => {
    const text = await askText(modalTitle, { ...field, defaultValue: value });
    const isUntouched = !text && value === undefined;
    if (text !== undefined && !isUntouched && (text || !required)) onChangeText?.(text);
  };
  return (
    <Button size={noSize ? 'md' : 'xs'} type={buttonType} onPress={() => editable && void ask()}>
      {buttonText}
    </Button>
  );
}
