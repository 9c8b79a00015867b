import { useMemo, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { CardList } from '#/components/chart/CardList';
import { OptionCardChart } from '#/components/chart/OptionCardChart';
import { CardTabs } from '#/components/page/CardTabs';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { AbcGoodsRow } from '#/screens/report/abc-report/AbcGoodsRow';
import { type AbcRow, classesOf, permittedMeasures, reports } from '#/screens/report/abc-report/abc';
import { scatterOption } from '#/screens/report/abc-report/scatter';
import { formatNumberWithCommas } from '#/services/numbers/formatNumberWithCommas';
import { $t } from '#/services/text/intl';
import { MoreLink } from '#/trade/report/MoreLink';

/** The number of goods that are shown of the open class. */
const SHORT = 20;
const NONE: readonly AbcRow[] = [];

interface Props {
  report: string;
  /** Absent while they load. */
  rows: readonly AbcRow[] | undefined;
  onMore: () => void;
}

/** Shows the nine classes, all goods as points, and the first goods of the open class. */
export function AbcOverview({ report, rows = NONE, onMore }: Props) {
  const [active, setActive] = useState(0);
  const classes = useMemo(() => classesOf(report, rows), [report, rows]);
  const isHidden = permittedMeasures(report).length < 2;
  const option = useMemo(() => scatterOption(classes, isHidden), [classes, isHidden]);
  const loading = rows === NONE;
  const { name, data } = classes[active]!;
  return (
    <ScrollView>
      <CardTabs
        data={classes}
        active={active}
        loading={loading}
        onPress={({ index }) => setActive(index)}
        renderItem={({ item }) => <ClassCard name={item.name} count={item.data.length} total={rows.length} />}
      />
      <View style={styles.cards}>
        <OptionCardChart title={$t({ defaultMessage: '商品分类图' })} loading={loading} option={option} />
        <CardList
          title={reports()[report]!.name}
          headerRight={
            <>
              <Text size="h3" color="grey" style={styles.name}>
                {name}
              </Text>
              <MoreLink onPress={onMore} />
            </>
          }
          data={loading ? undefined : data.slice(0, SHORT)}
          renderItem={(row) => <AbcGoodsRow key={row.itemNum} report={report} row={row} />}
        />
      </View>
    </ScrollView>
  );
}

/** Shows the number of goods in a class, and their share. */
const ClassCard = ({ name, count, total }: { name: string; count: number; total: number }) => (
  <>
    <Text size="h3" color="grey">
      {name}
    </Text>
    <Text size={scaleFont(38)} color="dark" fontWeight="bold">
      {formatNumberWithCommas(count, 0)}
    </Text>
    <Text size="h4" color="grey">
      {`${$t({ defaultMessage: '占比' })} `}
      <Text color="dark">{total ? `${formatNumberWithCommas((count / total) * 100, 0)}%` : '0'}</Text>
    </Text>
  </>
);

const styles = StyleSheet.create({
  cards: { gap: whitespace_lg, paddingHorizontal: whitespace_lg, paddingBottom: whitespace_lg },
  name: { flex: 1, marginLeft: scaleSize(16) },
});
