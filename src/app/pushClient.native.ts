import { type EventSubscription, NativeEventEmitter, type NativeModule, NativeModules, Platform } from 'react-native';
import { allowNotices } from '#/app/allowNotices';
import type { PushClient, PushMessage } from '#/app/pushTypes';
import { PUSH_APP_KEY, PUSH_APP_SECRET } from '#/services/platform/buildConfig';

interface Result {
  code: string;
  errorMsg?: string;
}

/** The module of the push service. Builds without it have no push notices. */
interface PushModule extends NativeModule {
  /** Takes two texts on both systems. If they are empty, Android uses the account in the native project. */
  initPush: (appKey: string, appSecret: string) => Promise<Result>;
  initAndroidThirdPush?: () => Promise<Result>;
  getDeviceId: () => Promise<string>;
  addAlias: (alias: string) => Promise<Result>;
  removeAlias: (alias: string) => Promise<Result>;
  createAndroidChannel?: (channel: object) => Promise<Result>;
}

const push = NativeModules.AliyunReactNativePush as PushModule | undefined;
if (!push) console.warn('This build has no push service: the module AliyunReactNativePush is missing.');
const SUCCESS = '10000';
const isIOS = Platform.OS === 'ios';

const CHANNEL = { id: '1', name: 'Tamblo零售通知', desc: 'Tamblo零售消息通知频道', importance: 3 };

async function succeed(call: Promise<Result> | undefined): Promise<void> {
  const result = await call;
  if (result && String(result.code) !== SUCCESS) throw new Error(result.errorMsg);
}

/** Android sends the extras as a text; on iOS the message itself holds them. */
function read(message: Record<string, string>): PushMessage {
  const { title, summary, extra } = message;
  return { title, summary, extras: isIOS ? message : JSON.parse(extra || '{}') };
}

let subscriptions: EventSubscription[] = [];

export const pushClient: PushClient | undefined = push && {
  async start() {
    await succeed(isIOS ? push.initPush(PUSH_APP_KEY, PUSH_APP_SECRET) : push.initPush('', ''));
    if (!isIOS) await succeed(push.initAndroidThirdPush?.());
  },
  deviceId: () => push.getDeviceId(),
  async bind(alias) {
    await allowNotices();
    await succeed(push.addAlias(alias));
    if (!isIOS) await succeed(push.createAndroidChannel?.(CHANNEL));
  },
  unbind: (alias) => succeed(push.removeAlias(alias)),
  listen(onArrival, onTap) {
    const events = new NativeEventEmitter(push);
    subscriptions = [
      events.addListener('AliyunPush_onNotification', (message) => onArrival(read(message))),
      events.addListener('AliyunPush_onNotificationOpened', (message) => onTap(read(message))),
      events.addListener('AliyunPush_onNotificationClickedWithNoAction', (message) => onTap(read(message))),
    ];
  },
  stopListening() {
    for (const subscription of subscriptions) subscription.remove();
    subscriptions = [];
  },
};
