import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { ChoicePage } from '#/components/picker/ChoicePage';
import { BANK_CODE_MAP } from '#/services/fund/banks';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { Option } from '#/services/text/sharedEnums';

export interface Params {
  /** A bank's code. */
  value?: string;
  /** Returns the banks that can be chosen. */
  condition?: (banks: Option[]) => Option[];
  onChange?: (code: string | undefined) => void;
}

function SelectBank({ navigation, route }: ScreenProps<Params>) {
  const { value, condition, onChange } = route.params ?? {};
  const [code, setCode] = useState(value);
  const confirm = () => {
    onChange?.(code);
    closeScreen(navigation, route);
  };
  return (
    <ChoicePage
      data={condition ? condition(BANK_CODE_MAP) : BANK_CODE_MAP}
      keyExtractor={(bank) => bank.value}
      labelExtractor={(bank) => bank.label}
      filter={(bank, text) => mentions(text, bank.label)}
      placeholder={$t({ defaultMessage: '搜索' })}
      multiple={false}
      isChosen={(bank) => bank.value === code}
      onPress={(bank) => setCode(bank.value)}
      footer={() => <ConfirmFooter onPress={confirm} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'common/select-bank',
  component: SelectBank,
  options: { title: $t({ defaultMessage: '选择银行' }) },
});
