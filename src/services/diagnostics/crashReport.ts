import { Platform } from 'react-native';
import { framesOf, inEnvelope, intakeOf } from '#/services/diagnostics/crashEnvelope';
import { textWithoutSecrets, withoutSecrets } from '#/services/diagnostics/withoutSecrets';
import { onTraffic, send } from '#/services/http/wire';
import { appManifest, CRASH_REPORT_DSN } from '#/services/platform/buildConfig';
import { uuid } from '#/services/platform/uuid';

/** Events before an error. */
interface Breadcrumb {
  timestamp: number;
  category: 'log' | 'fetch';
  message: string;
}

interface Person {
  id: string;
  username?: string;
  bookCode?: string | number;
  bookName?: string;
}

const intake = intakeOf(CRASH_REPORT_DSN);
const inDevelopment = process.env.NODE_ENV === 'development';
/** How long a dying app may take to send its last report, in milliseconds. */
const LAST_WORDS = 2000;

const trail: Breadcrumb[] = [];
let person: Person | undefined;
let started = false;

function leave(category: Breadcrumb['category'], text: string): void {
  trail.push({ timestamp: Date.now() / 1000, category, message: textWithoutSecrets(text) });
  if (trail.length > 100) trail.shift();
}

/** Adds an event to the trail that later reports carry. */
export const sentryLog = (text: string): void => leave('log', text);

/** Sets the user that later reports name. */
export function setLogContext(record: Person): void {
  person = record;
}

/** This call is left out of the trail: it is so frequent that it would push out all others. */
const UNRECORDED = '/vireon-center/v2/basic/findItemInventory';

/** Reports uncaught errors from the start of the app on. A second call changes nothing. */
export function sentryInit(): void {
  if (started) return;
  started = true;
  onTraffic(({ method, url }, status) => {
    if (url !== intake && !url.endsWith(UNRECORDED)) leave('fetch', `${method} ${url} ${status ?? 'no reply'}`);
  });
  (Platform.OS === 'web' ? watchPage : watchPhone)();
}

function watchPage(): void {
  window.addEventListener('error', ({ error, message }) => processError(error ?? message, 'error'));
  window.addEventListener('unhandledrejection', ({ reason }) => processError(reason, 'unhandled rejection'));
}

/** The hooks for errors in React Native and its engine. */
interface PhoneGlobals {
  ErrorUtils?: {
    getGlobalHandler: () => (error: unknown, isFatal?: boolean) => void;
    setGlobalHandler: (handler: (error: unknown, isFatal?: boolean) => void) => void;
  };
  HermesInternal?: {
    enablePromiseRejectionTracker?: (options: {
      allRejections: boolean;
      onUnhandled: (id: number, reason: unknown) => void;
    }) => void;
  };
}

function watchPhone(): void {
  const { ErrorUtils, HermesInternal } = globalThis as PhoneGlobals;
  const next = ErrorUtils?.getGlobalHandler();
  ErrorUtils?.setGlobalHandler(async (error, isFatal) => {
    // The system's own handler ends the app.
    const patience = new Promise((resolve) => setTimeout(resolve, LAST_WORDS));
    await Promise.race([report(error, 'error'), patience]);
    next?.(error, isFatal);
  });
  // Development builds show rejections on the screen.
  if (!inDevelopment)
    HermesInternal?.enablePromiseRejectionTracker?.({
      allRejections: true,
      onUnhandled: (_, reason) => processError(reason, 'unhandled rejection'),
    });
}

/** Reports an error with its context. Headers, bodies, tokens and passwords stay out. */
export const processError = (error: unknown, title: string, context: object = {}): void =>
  void report(error, title, context);

/** Never rejects, as a rejection would be reported again. */
const report = (thrown: unknown, title: string, context: object = {}): Promise<void> =>
  deliver(thrown, title, context).catch((failure) => console.warn('crash report', failure));

async function deliver(thrown: unknown, title: string, context: object): Promise<void> {
  const error = thrown instanceof Error ? thrown : new Error(String(thrown));
  const extra = withoutSecrets(context);
  if (inDevelopment) console.warn(title, textWithoutSecrets(error.message), extra);
  if (!intake) return;
  const { version, dist } = appManifest;
  const event = {
    event_id: uuid(),
    timestamp: Date.now() / 1000,
    platform: 'javascript',
    level: 'error',
    environment: inDevelopment ? 'development' : 'production',
    release: `vontrel_app@${version}.${dist}`,
    dist,
    tags: { title, os: Platform.OS },
    exception: {
      values: [
        {
          type: error.name,
          value: textWithoutSecrets(error.message),
          stacktrace: { frames: framesOf(error.stack) },
        },
      ],
    },
    // The service fills in the address that the report comes from.
    user: { ...person, ip_address: '{{auto}}' },
    breadcrumbs: { values: trail },
    extra,
  };
  // Browsers send plain text without a preflight request.
  const headers = { 'Content-Type': 'text/plain;charset=UTF-8' };
  await send({ method: 'POST', url: intake, headers, body: inEnvelope(event) });
}
