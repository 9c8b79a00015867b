import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useAppReturn } from '#/components/hooks/useAppReturn';
import { useReconnect } from '#/components/hooks/useReconnect';
import { useRequest } from '#/components/hooks/useRequest';
import { useNewDay } from '#/components/hooks/useToday';
import { tellFailure } from '#/components/overlay/tellFailure';
import { askedFigures, fetchSummary, type HomeFigures, type Period } from '#/screens/homepage/home/figures';
import { countShelfLife, fetchDoList, type ToDoCounts, unknownShelfLife } from '#/screens/homepage/home/toDos';
import type { BranchOffer } from '#/services/branch/branchChoice';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession, useSession } from '#/services/session/session';
import type { User } from '#/services/session/user';

/** Returns a shop itself, and all shops for head office. */
const firstBranches = ({ branchNum, branchName, branchs }: User): BranchOffer[] =>
  branchNum === HEAD_OFFICE && branchs.length > 0 ? branchs : [{ branchNum, branchName }];

type Figures = Partial<HomeFigures>;

const today = () => new Date().toDateString();

async function loadFigures(period: Period, branches: BranchOffer[]): Promise<{ period: Period; figures: Figures }> {
  const { user, reportVisiableParams } = getSession();
  const layout = reportVisiableParams.homePageReportShow;
  return { period, figures: askedFigures(await fetchSummary({ period, branches, user, layout }), layout) };
}

const loadCounts = async (period: Period): Promise<{ period: Period; counts: ToDoCounts }> => ({
  period,
  counts: await fetchDoList(period, getSession()),
});

/**
 * Loads the figures of the chosen branches and the to-dos. Known figures of a period are shown at once and then
 * updated.
 */
export function useHomeFigures(period: Period, navigation: ScreenNavigation) {
  const layout = useSession(({ reportVisiableParams }) => reportVisiableParams.homePageReportShow);
  const [branches, setBranches] = useState(() => firstBranches(getSession().user));
  const [day, setDay] = useState(today);
  const [figures, setFigures] = useState<Partial<Record<Period, Figures>>>({});
  const [counts, setCounts] = useState<Partial<Record<Period, ToDoCounts>>>({});
  const [shelfLife, setShelfLife] = useState(unknownShelfLife);
  const [isRefreshing, setRefreshing] = useState(false);

  const wanted = useRef(period);
  const { run: renewFigures } = useRequest(loadFigures, {
    toast: false,
    throttleInterval: 0,
    onSuccess: (loaded) => setFigures((known) => ({ ...known, [loaded.period]: loaded.figures })),
    // A return to the page isn't a request by the user, so a failure stays silent, such as in a cold store without a
    // network.
    onError(error) {
      const { current } = wanted;
      if (figures[current] && !isRefreshing) return console.warn(error);
      tellFailure(error);
      setFigures((known) => ({ ...known, [current]: known[current] ?? {} }));
    },
    onLoading: (busy) => busy || setRefreshing(false),
  });
  const { run: renewCounts } = useRequest(loadCounts, {
    toast: false,
    throttleInterval: 0,
    onSuccess: (loaded) => setCounts((known) => ({ ...known, [loaded.period]: loaded.counts })),
    // The known counts stay. An unreachable back office is already reported by the figures.
    onError: console.warn,
  });
  const { run: renewShelfLife } = useRequest(async () => countShelfLife(getSession()), {
    toast: false,
    throttleInterval: 0,
    onSuccess: setShelfLife,
    onError: console.warn,
  });
  const load = (next: Period) => {
    wanted.current = next;
    // Removes yesterday's figures, as they would look like today's if the new ones can't be loaded.
    if (day !== today()) {
      setDay(today());
      setFigures({});
      setCounts({});
    }
    void renewFigures(next, branches);
    void renewCounts(next);
    void renewShelfLife();
  };

  // Head office's layout arrives after the sign-in, when the page is already open.
  const loadedFor = useRef(layout);
  const renew = useEffectEvent(() => {
    if (loadedFor.current !== layout && navigation.isFocused()) void renewFigures(period, branches);
    loadedFor.current = layout;
  });
  useEffect(() => renew(), [layout]);

  const renewAll = () => navigation.isFocused() && load(period);
  useReconnect(renewAll);
  // A till shows the page all night.
  useNewDay(renewAll);
  useAppReturn(navigation, renewAll);

  const known = counts[period];
  return {
    /** The day of the figures. */
    day,
    branches,
    chooseBranches(chosen: BranchOffer[]) {
      setBranches(chosen);
      setFigures({});
      void renewFigures(period, chosen);
    },
    figures: figures[period],
    counts: known && { ...known, ...shelfLife },
    load,
    refresh() {
      setRefreshing(true);
      load(period);
    },
    isRefreshing,
  };
}
