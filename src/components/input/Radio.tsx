import { createContext, type ReactNode, use } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';
import { Chip, ChipRow } from '#/components/input/Chip';

interface Choice {
  value?: unknown;
  onChange?: (value: never) => void;
}

const ChoiceContext = createContext<Choice>({ value: '' });

interface GroupProps<Value> {
  value?: Value;
  onChange?: (value: Value) => void;
  style?: StyleProp<ViewStyle>;
  'aria-label'?: string;
  /** `Radio` chips. */
  children?: ReactNode;
}

/** One of several, chosen with chips. */
function Group<Value>({ value, onChange, children, ...rest }: GroupProps<Value>) {
  return (
    <ChoiceContext value={{ value, onChange }}>
      <ChipRow role="radiogroup" {...rest}>
        {children}
      </ChipRow>
    </ChoiceContext>
  );
}

interface RadioProps {
  value: unknown;
  /** The label. */
  children?: ReactNode;
}

function RadioChip({ value, children }: RadioProps) {
  const group = use(ChoiceContext);
  const active = group.value === value;
  return (
    <Chip role="radio" active={active} onPress={() => active || group.onChange?.(value as never)}>
      {children}
    </Chip>
  );
}

export const Radio = Object.assign(RadioChip, { Group, Button: Chip });
