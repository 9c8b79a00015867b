import { configureStore, createListenerMiddleware, type Middleware, type UnknownAction } from '@reduxjs/toolkit';
import { keepCounts } from '#/app/countKeeper';
import { createPersistor, type Persistor } from '#/app/persistence';
import { type RootState, rootReducer, slices } from '#/app/rootReducer';
import { rootSaga } from '#/app/workflows/rootSaga';
import { processError } from '#/services/diagnostics/crashReport';

/** Adds the time to every action, as reducers must not read the clock. It becomes the time of edits. */
const updateTimestampMiddleware: Middleware = () => (next) => (action) =>
  next({ ...(action as UnknownAction), at: Date.now() });

/** Creates a store for each caller. The stored state is still being read when this returns. */
export function createAppStore(declared = slices) {
  const workflows = createListenerMiddleware<RootState>({
    onError: (error) => processError(error, '后台任务异常'),
  });
  const store = configureStore({
    reducer: rootReducer(declared),
    // Reducers freeze their results, so a check for changes in place isn't needed.
    middleware: (usual) =>
      usual({ serializableCheck: false, immutableCheck: false }).concat(
        updateTimestampMiddleware,
        workflows.middleware,
      ),
  });
  const slicesOnDevice = createPersistor(store, declared);
  const counts = keepCounts(store);
  const persistor: Persistor = {
    ...slicesOnDevice,
    flush: async () => {
      await Promise.all([counts.flush(), slicesOnDevice.flush()]);
    },
  };
  rootSaga(workflows.startListening, persistor);
  return { store, persistor };
}
