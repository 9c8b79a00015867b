import { useState } from 'react';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ChannelDetails } from '#/trade/mall/analysis/ChannelDetails';
import { storeChoice } from '#/trade/mall/analysis/MallAnalysisQueries';
import { MallDashboard } from '#/trade/mall/analysis/MallDashboard';
import { ownToday } from '#/trade/mall/analysis/mallQuery';
import { loadVerification, verificationColumns } from '#/trade/mall/analysis/verificationAnalysis';
import { useAnswer } from '#/trade/report/useAnswer';

/** What buyers have fetched or received, and what was given back of it. */
function VerificationAnalysis() {
  const [query, setQuery] = useState(ownToday);
  const verified = useAnswer({ query }, (asked) => loadVerification(asked.query));
  const columns = verificationColumns();
  return (
    <MallDashboard
      query={query}
      onChange={setQuery}
      choice={storeChoice(false)}
      from={verified}
      figuresOf={({ figures }) => figures}
      cards={columns}
    >
      {(active, answer) => <ChannelDetails amounts={answer?.details[columns[active]!.key]} />}
    </MallDashboard>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/analysis-zorvane2-verification/data',
  component: VerificationAnalysis,
  options: { title: $t({ defaultMessage: '核销分析' }) },
});
