import { useState } from 'react';

/** The texts of a form, and for each field what keeps it: `<InputItem {...field('phone')} />`. */
export function useFields<Fields extends Record<string, string>>(initial: Fields) {
  const [fields, setFields] = useState(initial);
  const field = (name: keyof Fields) => ({
    value: fields[name],
    onChangeText: (text: string) => setFields((current) => ({ ...current, [name]: text })),
  });
  return { fields, field };
}
