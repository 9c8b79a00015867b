import { ScrollView } from 'react-native';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { FigureRow, type FigureRowProps } from '#/screens/report/branch-operation-report/FigureRow';
import type { OperationPeriod, PeriodGroup } from '#/screens/report/branch-operation-report/operationPeriod';
import { useOperationPeriod } from '#/screens/report/branch-operation-report/useOperationPeriod';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { useAnswer } from '#/trade/report/useAnswer';

/** A row without a compared period. */
interface PlainRow {
  label: string;
  text: string;
  onPress?: () => void;
}

export interface FigureSection {
  title?: string;
  /** A section without rows shows "暂无数据". */
  rows: readonly (FigureRowProps | PlainRow)[];
}

interface Props {
  navigation: ScreenNavigation;
  /** The first period. Default: today. */
  date?: PeriodGroup;
  load: (period: OperationPeriod) => Promise<readonly FigureSection[]>;
}

/** Shows the figures of a period and of the one before it. */
export function PeriodFigures({ navigation, date = 1, load }: Props) {
  const { period, values, toggle, bar, panel } = useOperationPeriod({ date });
  useHeaderActions(navigation, [{ title: $t({ defaultMessage: '筛选' }), icon: 'filter', onPress: toggle }]);
  const from = useAnswer({ query: values, period }, (question) => load(question.period));
  return (
    <Page>
      {bar}
      <Loaded from={from}>
        {(sections) => (
          <ScrollView>
            {sections.map(({ title, rows }, index) => (
              <List key={index} renderHeader={title}>
                {rows.map((row) =>
                  'text' in row ? (
                    <ListItem
                      key={row.label}
                      title={row.label}
                      extra={row.text}
                      arrow={!!row.onPress}
                      onPress={row.onPress}
                    />
                  ) : (
                    <FigureRow key={row.label} {...row} />
                  ),
                )}
                {!rows.length && <ListItem title={$t({ defaultMessage: '暂无数据' })} />}
              </List>
            ))}
          </ScrollView>
        )}
      </Loaded>
      {panel}
    </Page>
  );
}
