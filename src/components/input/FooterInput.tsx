import { NavigationContext } from '@react-navigation/native';
import { type ComponentProps, useContext, useState } from 'react';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { InputBar } from '#/components/input/InputBar';
import { Footer } from '#/components/page/Footer';

interface Props extends Omit<ComponentProps<typeof InputBar>, 'value' | 'onChangeText' | 'onConfirm'> {
  /** Returns false when the text could not be sent. */
  onSubmit: (text: string) => unknown;
}

/** Asks before an unsent text is lost. */
function Unsent() {
  useKeepChanges(true);
  return null;
}

/** A bar for a reply or a note. */
export function FooterInput({ onSubmit, ...rest }: Props) {
  const [text, setText] = useState('');
  const isOnScreen = !!useContext(NavigationContext);
  const submit = async () => {
    if (!text) return;
    setText('');
    let taken: unknown = false;
    try {
      taken = await onSubmit(text);
    } finally {
      // Restores a text that was not sent, before the text typed meanwhile.
      if (taken === false) setText((typed) => (typed ? `${text}\n${typed}` : text));
    }
  };
  return (
    <Footer hidable={false}>
      {isOnScreen && !!text && <Unsent />}
      <InputBar {...rest} value={text} onChangeText={setText} onConfirm={submit} />
    </Footer>
  );
}
