import { type ReactNode, useEffect, useState } from 'react';
import { Platform } from 'react-native';
import type { Persistor } from '#/app/persistence';

/** Holds the screens back until the state is what it was, and writes it when the browser page is left. */
export function PersistGate({ persistor, children }: { persistor: Persistor; children: ReactNode }) {
  const [isOpen, setOpen] = useState(false);

  useEffect(() => {
    void persistor.restored.then(() => {
      setOpen(true);
      persistor.sayUnreadable();
    });
    if (Platform.OS !== 'web') return undefined;
    window.addEventListener('pagehide', persistor.flush);
    return () => window.removeEventListener('pagehide', persistor.flush);
  }, [persistor]);

  return isOpen ? children : null;
}
