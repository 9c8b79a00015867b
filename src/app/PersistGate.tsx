import { type ReactNode, useEffect, useState } from 'react';
import { Platform } from 'react-native';
import type { Persistor } from '#/app/persistence';

/** Hides the screens until the state is restored, and stores it when the browser page is left. */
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
