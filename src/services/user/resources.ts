import { byUser } from '#/services/http/byUser';
import { backOffice } from '#/services/http/calls';
import { serverNow } from '#/services/http/serverClock';
import { send } from '#/services/http/wire';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { EXT_APP_JSON } from '#/services/platform/buildConfig';
import type { CustomApp } from '#/services/session/basicData';

const basic = backOffice('/vireon-center/v2/basic', 'content');
const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

/** A record that head office stores for the app, such as a layout. */
export interface BranchResource {
  key: string;
  /** JSON text of `data` and `updateTime` in milliseconds. */
  value?: string;
}

/** Reads one of the stored settings of a branch. @public */
export const getBranchResource = byUser(
  basic.get<BranchResource, { branchNum: number; key: string }>('/branchResource/read'),
  whs.get<BranchResource, { branchNum: number; key: string }>('branchresource.read'),
);
export const findBranchResource = basic.postList<BranchResource, { branchNum: number; keys: string[] }>(
  '/branchResource/find',
);
const batchSaveBranchResource = basic.post<void, (BranchResource & { branchNum: number })[]>(
  '/branchResource/batchSave',
);

/** Publishes a choice of head office for all users. A device uses it if its own choice is older. */
export const publishResource = (key: string, data: unknown): Promise<void> =>
  batchSaveBranchResource([{ branchNum: HEAD_OFFICE, key, value: JSON.stringify({ data, updateTime: serverNow() }) }]);

/** A company's own web app, as the back office stores it. */
interface CustomAppRecord {
  customAppName: string;
  customAppUrl: string;
  customAppTopCategory: string;
  customAppPic: string;
}
export const getCustomApps = byUser(
  basic.getList<CustomAppRecord, { customAppType: string }>('/customapp/find'),
  whs.getList<CustomAppRecord, { customAppType: string }>('customapp.find'),
);

/** Returns the web apps that every company may open, listed at an address of their own. */
export async function getExternalApps(): Promise<CustomApp[]> {
  const { status, text } = await send({ method: 'GET', url: EXT_APP_JSON, headers: {} });
  if (status !== 200) throw new Error(`${EXT_APP_JSON}: ${status}`);
  return JSON.parse(text);
}

interface AppConfig {
  configTypeCode: 'usalApp';
  configTypeName: '常用应用设置';
  /** JSON text. */
  context: string;
}
/** Reads the user's frequent apps from the back office, as JSON text. */
export const getAppConfig = basic.get<string, Pick<AppConfig, 'configTypeCode'>>('/appConfig/read');
export const saveAppConfig = basic.post<void, AppConfig>('/appConfig/save');
/** Stores the frequent apps for all users of the company. */
export const saveAppCenterConfig = basic.post<void, AppConfig>('/appConfig/saveCenter');

interface ContactInfo {
  /** The address of a picture with the QR code of the service. */
  qrcodeUrl?: string;
  phone?: string;
}
export const getContactInfo = basic.get<ContactInfo>('/contactInfo/read');

/** A device as the user centre records it. */
interface DeviceRecord {
  machine_name: string;
  machine_screen: string;
  machine_software: string;
  machine_system_version: string;
  machine_terminal: string;
  machine_type: string;
  machine_version: string;
  terminal_type: 'APP';
  branch_num: number;
  app_user_num: string | number;
  app_version: string;
}
export const createUserCenterRecord = backOffice('/user-center-v2/quorix.user.', 'result').post<void, DeviceRecord>(
  'machine.record.create',
);

export const sendCheckCode = basic.post<void, { app_user_num: number; phone: string; type: 'Tamblo零售APP' }>(
  '/checkCode/send',
);
export const updateStaffPassword = basic.post<
  void,
  { app_user_num: number; phone: string; check_code: string; new_password: string }
>('/appUser/updatePassword');
