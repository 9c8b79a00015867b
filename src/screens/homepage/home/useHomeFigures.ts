import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { type FigureLayout, fetchSummary, type HomeFigures, type Period } from '#/screens/homepage/home/figures';
import { countShelfLife, fetchDoList, type ToDoCounts, unknownShelfLife } from '#/screens/homepage/home/toDos';
import { HEAD_OFFICE } from '#/services/constants/appConstants';
import type { BranchOffer } from '#/services/rules/branchChoice';
import { getSession, useSession } from '#/services/session/session';
import type { User } from '#/services/session/user';

/** A shop looks at itself, head office at all its shops. */
const firstBranches = ({ branchNum, branchName, branchs }: User): BranchOffer[] =>
  branchNum === HEAD_OFFICE && branchs.length > 0 ? branchs : [{ branchNum, branchName }];

interface Loaded {
  figures: HomeFigures;
  /** The layout that they were asked for. */
  layout: FigureLayout;
  counts: ToDoCounts;
}

async function loadHome(period: Period, branches: BranchOffer[]): Promise<Loaded & { period: Period }> {
  const { user, reportVisiableParams } = getSession();
  const layout = reportVisiableParams.homePageReportShow;
  const [figures, counts] = await Promise.all([
    fetchSummary({ period, branches, user, layout }),
    fetchDoList(period, getSession()),
  ]);
  return { period, figures, layout, counts };
}

/** The figures of the chosen branches and the to-dos. What is known of a period shows at once, and is renewed behind. */
export function useHomeFigures(period: Period) {
  const layout = useSession(({ reportVisiableParams }) => reportVisiableParams.homePageReportShow);
  const [branches, setBranches] = useState(() => firstBranches(getSession().user));
  const [known, setKnown] = useState<Partial<Record<Period, Loaded>>>({});
  const [shelfLife, setShelfLife] = useState(unknownShelfLife);
  const [isRefreshing, setRefreshing] = useState(false);

  const { run } = useRequest(loadHome, {
    toast: false,
    throttleInterval: 0,
    onSuccess: ({ period: loaded, ...rest }) => setKnown((others) => ({ ...others, [loaded]: rest })),
    onLoading: (busy) => busy || setRefreshing(false),
  });
  const load = (wanted: Period) => {
    void run(wanted, branches);
    countShelfLife(getSession()).then(setShelfLife, console.warn);
  };

  const current = known[period];
  return {
    branches,
    chooseBranches(chosen: BranchOffer[]) {
      setBranches(chosen);
      setKnown({});
      void run(period, chosen);
    },
    // What was switched on since is not among them, and would look like zero.
    figures: current?.layout === layout ? current.figures : undefined,
    counts: current && { ...current.counts, ...shelfLife },
    load,
    refresh() {
      setRefreshing(true);
      load(period);
    },
    isRefreshing,
  };
}
