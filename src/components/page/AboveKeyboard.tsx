import { type ReactNode, useEffect } from 'react';

/** Browsers end the page above their keyboard. For phones see the file beside this one. */
export function AboveKeyboard({ children }: { children: ReactNode }) {
  useEffect(() => {
    const showField = () => {
      const field = document.activeElement;
      if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' });
    };
    window.addEventListener('resize', showField);
    return () => window.removeEventListener('resize', showField);
  }, []);
  return children;
}
