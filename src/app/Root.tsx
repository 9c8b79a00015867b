import { type ReactNode, useEffect, useState } from 'react';
import { App } from '#/app/App';
import { OtherWindow } from '#/app/OtherWindow';
import { becomeOnlyWindow, storeForOthers } from '#/app/onlyWindow';
import { startApp } from '#/app/startApp';
import { appActive } from '#/services/session/appActions';

/**
 * Android draws the app anew when the text size or the language of the phone changes. The user is still signed in then,
 * and the open screens need the same store.
 */
let running: ReturnType<typeof startApp> | undefined;

/** The store reads and writes the device from its start, so it is only created when no other window uses the app. */
export function Root() {
  const [shown, show] = useState<ReactNode>(() => running && <App {...running} />);
  useEffect(() => {
    // The end of the last drawing has stopped what runs in the background.
    if (running) return void running.store.dispatch(appActive());
    const start = () => {
      running = startApp();
      storeForOthers(running.persistor.flush);
      show(<App {...running} />);
    };
    void becomeOnlyWindow((takeOver) => show(<OtherWindow takeOver={takeOver} />)).then(start);
  }, []);
  return shown;
}
