// The first import, so that errors of the modules below are reported, too.
import '#/app/reportCrashes';

import { registerRootComponent } from 'expo';
import { preventAutoHideAsync, setOptions } from 'expo-splash-screen';
import { type ReactNode, useEffect, useState } from 'react';
import { App } from '#/app/App';
import { OtherWindow } from '#/app/OtherWindow';
import { becomeOnlyWindow, storeForOthers } from '#/app/onlyWindow';
import { startApp } from '#/app/startApp';

void preventAutoHideAsync();
setOptions({ fade: true });

/** The store reads and writes the device from its start, so it is only created when no other window uses the app. */
function Root() {
  const [shown, show] = useState<ReactNode>(null);
  useEffect(() => {
    const start = () => {
      const app = startApp();
      storeForOthers(app.persistor.flush);
      show(<App {...app} />);
    };
    void becomeOnlyWindow((takeOver) => show(<OtherWindow takeOver={takeOver} />)).then(start);
  }, []);
  return shown;
}

registerRootComponent(Root);
