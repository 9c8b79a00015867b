import { useState } from 'react';
import { ChoicePage } from '#/components/ChoicePage';
import { ConfirmFooter } from '#/components/ConfirmFooter';
import { $t } from '#/services/intl';
import { defineScreen, type ScreenProps } from '#/services/screenDefinition';
import { BANK_CODE_MAP, type Option } from '#/services/sharedEnums';

interface Params {
  /** A bank's code. */
  value?: string;
  /** Leaves out the banks that don't serve. */
  condition?: (banks: Option[]) => Option[];
  onChange?: (code: string | undefined) => void;
}

function SelectBank({ navigation, route }: ScreenProps<Params>) {
  const { value, condition, onChange } = route.params ?? {};
  const [code, setCode] = useState(value);
  const confirm = () => {
    onChange?.(code);
    navigation.goBack();
  };
  return (
    <ChoicePage
      data={condition ? condition(BANK_CODE_MAP) : BANK_CODE_MAP}
      keyExtractor={(bank) => bank.value}
      labelExtractor={(bank) => bank.label}
      filter={(bank, text) => bank.label.toLowerCase().includes(text.toLowerCase())}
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
