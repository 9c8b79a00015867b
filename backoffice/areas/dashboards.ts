import { area, needs, PAGE, takes } from '../area';
import type { World } from '../world';

const ofUser = (world: World, userId: number) =>
  world.dashboards.filter(({ appUserNum, readers }) => appUserNum === userId || readers.includes(userId));
const recordOf = ({ details: _, readers, ...dashboard }: World['dashboards'][number]) => ({
  ...dashboard,
  subscribeCount: readers.length,
});
/** Returns a dashboard of the lists in which users look for one to subscribe to. */
const offered = (dashboard: World['dashboards'][number], userId: number) => ({
  ...recordOf(dashboard),
  subscribe: dashboard.appUserNum === userId || dashboard.readers.includes(userId),
});

/** Users' own dashboards of data blocks. */
export const dashboards = area({
  prefix: '/vireon-center/v2/report/',
  payload: 'content',
  calls: {
    'GET findDataBlockDashboards': takes(['appUserNum'], ({ query }, world) =>
      ofUser(world, Number(query.appUserNum)).map(recordOf),
    ),
    'GET findHotDataBlockDashboards': takes(['appUserNum', ...PAGE], ({ query }, world) =>
      [...world.dashboards]
        .sort((one, other) => other.readers.length - one.readers.length)
        .map((each) => offered(each, Number(query.appUserNum))),
    ),
    'GET findOtherDataBlockDashboards': takes(['appUserNum', 'dashboardName', ...PAGE], ({ query, account }, world) =>
      world.dashboards
        .filter(
          ({ appUserNum, dashboardName }) =>
            appUserNum !== account.userId && dashboardName.includes(query.dashboardName ?? ''),
        )
        .map((each) => offered(each, account.userId)),
    ),
    'GET findDataBlockDashboardDetails': needs(
      '仪表盘-查询',
      takes(
        ['dashboardId'],
        ({ query }, world) =>
          world.dashboards.find(({ dashboardId }) => dashboardId === Number(query.dashboardId))?.details ?? [],
      ),
      'reports',
    ),
    'POST saveOrUpdateDashboard': needs(
      '仪表盘-编辑',
      takes(
        [
          ...['dashboardId', 'dashboardName', 'dashboardIcon', 'dashboardColor', 'systemBookCode', 'appUserNum'],
          ...['dashboardCreator', 'dashboardCreateTime', 'subscribe', 'subscribeCount', 'systemRoles', 'details'],
        ] as const,
        ({ body: { subscribe: _, details: _cards, ...body }, account }, world) => {
          const known = world.dashboards.find(({ dashboardId }) => dashboardId === body.dashboardId);
          if (known) return recordOf(Object.assign(known, body));
          const dashboard = {
            ...body,
            appUserNum: body.appUserNum ?? account.userId,
            dashboardCreator: account.name,
            dashboardCreateTime: world.time(),
            dashboardId: world.issue() + 100,
            readers: [],
            details: [],
          };
          world.dashboards.push(dashboard);
          return recordOf(dashboard);
        },
      ),
      'reports',
    ),
    'POST batchSaveDashboardDetails': needs(
      '仪表盘-编辑',
      takes(['dashboardId', 'details'], ({ body }, world) => {
        for (const dashboard of world.dashboards)
          if (dashboard.dashboardId === body.dashboardId) dashboard.details = body.details;
      }),
      'reports',
    ),
    'POST deleteDashboard': needs(
      '仪表盘-编辑',
      takes(['dashboardId'], ({ body }, world) => {
        world.dashboards = world.dashboards.filter(({ dashboardId }) => dashboardId !== body.dashboardId);
      }),
      'reports',
    ),
    'POST subscribeDashboard': takes(['dashboardId'], ({ body, account }, world) => {
      for (const { dashboardId, readers } of world.dashboards)
        if (dashboardId === body.dashboardId && !readers.includes(account.userId)) readers.push(account.userId);
    }),
    'POST cancelSubscribeDashboard': takes(['dashboardId'], ({ body, account }, world) => {
      for (const dashboard of world.dashboards)
        if (dashboard.dashboardId === body.dashboardId)
          dashboard.readers = dashboard.readers.filter((reader) => reader !== account.userId);
    }),
  },
});
