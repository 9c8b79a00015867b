import { fetchAhead } from '#/app/fetchAhead';
import { getAllActiveBranch } from '#/services/branch/branches';
import { processError } from '#/services/diagnostics/crashReport';
import { layoutKey, PUBLISHED_LISTS } from '#/services/goods/goodsLayouts';
import { messageOf } from '#/services/http/reply';
import { serverNow } from '#/services/http/serverClock';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getVersion } from '#/services/platform/appEnvironment';
import { appManifest } from '#/services/platform/buildConfig';
import { deviceRecord, getUniqueId } from '#/services/platform/device';
import { setBasicData } from '#/services/session/basicData';
import { hasFeature } from '#/services/session/features';
import { type FieldLayout, type Preferences, setPreferences } from '#/services/session/preferences';
import { type ReportVisiableParams, reportVisiableParamsSlice } from '#/services/session/reportVisiableParams';
import { dispatch, getSession, getStatePersistAt } from '#/services/session/session';
import { keepsShops } from '#/services/session/unionUser';
import {
  type BranchResource,
  createUserCenterRecord,
  findBranchResource,
  getAppConfig,
  getCustomApps,
  getExternalApps,
} from '#/services/user/resources';
import { getSecuritySettings, hasWaterMark } from '#/services/user/userCenterService';
import { fitCatalogue } from '#/trade/stock/count/database';

const HOME_REPORT = 'homepage/report-layout';

/**
 * Loads data that the home page doesn't need at first. It may still run after the page has opened, and shows no
 * failures.
 */
export async function afterLogin(): Promise<void> {
  void fetchAhead();
  try {
    const { user } = getSession();
    // Opens the database, which only staff need for stock counts. The home page doesn't wait for it, and works without
    // it.
    if (!user.clientFid) void fitCatalogue(user.bookCode).catch(console.warn);
    if (user.branchNum && user.userId) await recordDevice(user.branchNum, user.userId).catch(console.warn);
    if (!user.supplierNum && !user.clientFid) await loadHomeExtras();
  } catch (error) {
    console.warn(error);
  }
}

async function recordDevice(branchNum: number, userId: string | number): Promise<void> {
  const { name, model, system, screen } = deviceRecord();
  await createUserCenterRecord({
    machine_name: name,
    machine_screen: screen,
    machine_software: appManifest.name,
    machine_system_version: system,
    machine_terminal: await getUniqueId(),
    machine_type: model,
    machine_version: appManifest.version,
    terminal_type: 'APP',
    branch_num: branchNum,
    app_user_num: userId,
    app_version: getVersion(),
  });
}

const otherwise =
  <Value>(value: Value) =>
  (error: unknown): Value => {
    console.warn(error);
    return value;
  };

async function loadHomeExtras(): Promise<void> {
  const { user, unionUser } = getSession();
  const usesVio = keepsShops(unionUser);
  const [customApps, externalApps, resources, enableWaterMark, usalApps, allActiveBranchs] = await Promise.all([
    getCustomApps({ customAppType: 'app' }).catch(otherwise([])),
    getExternalApps().catch(otherwise([])),
    usesVio
      ? findBranchResource({ branchNum: HEAD_OFFICE, keys: [...PUBLISHED_LISTS.map(layoutKey), HOME_REPORT] }).catch(
          otherwise([]),
        )
      : [],
    readWaterMark(user.bookCode),
    usesVio ? getAppConfig({ configTypeCode: 'usalApp' }).catch(otherwise('')) : '',
    getAllActiveBranch().catch(otherwise([])),
  ]);
  // Another user may have signed in since the request was sent.
  const { userId, bookCode } = getSession().user;
  if (userId !== user.userId || bookCode !== user.bookCode) return;

  const ownApps = (customApps ?? []).map(({ customAppName, customAppUrl, customAppTopCategory, customAppPic }) => ({
    name: customAppName,
    url: customAppUrl,
    category: customAppTopCategory,
    icon: customAppPic,
  }));
  dispatch(
    setBasicData({
      customApps: [...ownApps, ...externalApps],
      enableWaterMark,
      allActiveBranchs: allActiveBranchs ?? [],
    }),
  );
  const frequent = readKeys(usalApps);
  if (frequent.length > 0) dispatch(setPreferences({ usalApps: frequent }));
  if (hasFeature('hidesGoodsWithoutStock')) dispatch(setPreferences({ filterRequestNoStock: true }));
  takeLayouts(resources ?? []);
}

/** Returns the keys in a text, or an empty list if it holds none. */
function readKeys(text: string | undefined): string[] {
  try {
    const keys: unknown = JSON.parse(text || '[]');
    return Array.isArray(keys) ? keys.filter((key) => typeof key === 'string') : [];
  } catch (error) {
    return otherwise([])(error);
  }
}

async function readWaterMark(bookCode: string): Promise<boolean> {
  const reported = (title: string, context?: object) => processError(new Error(title), '水印参数', context);
  try {
    const settings = await getSecuritySettings();
    const isOn = hasWaterMark(settings, getSession().unionUser.company);
    if (!isOn && hasFeature('watermarkDiagnostics', bookCode)) reported('水印参数未开启', { settings });
    return isOn;
  } catch (error) {
    reported(`水印参数获取失败: ${messageOf(error)}`);
    return false;
  }
}

/** Stores the layouts of head office that are newer than those of this device. */
function takeLayouts(resources: BranchResource[]): void {
  const published = <Data>(key: string): { data: Data; updateTime: number } | undefined => {
    const value = resources.find((resource) => resource.key === key)?.value;
    return value ? JSON.parse(value) : undefined;
  };

  const { goodsLayout } = getSession().preferences;
  const newer = PUBLISHED_LISTS.flatMap((list) => {
    const layout = published<FieldLayout>(layoutKey(list));
    return Array.isArray(layout?.data) && !(goodsLayout.updateTime[list]! >= layout.updateTime)
      ? [{ list, ...layout }]
      : [];
  });
  if (newer.length > 0) {
    const layouts: Partial<Preferences['goodsLayout']> = Object.fromEntries(
      newer.map(({ list, data }) => [list, data]),
    );
    const times = Object.fromEntries(newer.map(({ list, updateTime }) => [list, updateTime]));
    dispatch(
      setPreferences({
        goodsLayout: { ...goodsLayout, ...layouts, updateTime: { ...goodsLayout.updateTime, ...times } },
      }),
    );
  }

  const report = published<ReportVisiableParams['homePageReportShow']>(HOME_REPORT);
  // The time of a change on the device comes from its own clock, so the ages are compared.
  const ownAge = Date.now() - getStatePersistAt(reportVisiableParamsSlice)!;
  if (report?.data?.first && report.data.second && !(ownAge <= serverNow() - report.updateTime)) {
    dispatch(reportVisiableParamsSlice.actions.setState({ homePageReportShow: report.data }));
  }
}
