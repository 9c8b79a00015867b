import { type ComponentProps, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { ChartWrapper } from '#/components/chart/ChartWrapper';
import { ListItem } from '#/components/list/ListItem';
import { CardView } from '#/components/page/CardView';
import { NoData } from '#/components/page/NoData';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color, primary_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { DataTable, Explanation } from '#/trade/report/DataTable';
import { amountText, type NamedValue } from '#/trade/report/figureText';

interface Props {
  header: NamedValue;
  /** Shown below the total. */
  headerExtra?: NamedValue;
  /** Explains the total. */
  tooltip?: string;
  contentTitle: string;
  content: readonly NamedValue[];
  /** Further data about the parts, which folds out below them. */
  grid?: Pick<ComponentProps<typeof DataTable>, 'titleCol' | 'cols' | 'data'>;
}

/** Shows a total with its parts, as a list or as a pie. */
export function CollectionSection({ header, headerExtra, tooltip, contentTitle, content, grid }: Props) {
  const [isPie, setPie] = useState(false);
  const [isOpen, setOpen] = useState(false);
  const slices = useMemo(() => content.map(({ name, value }) => [name, Number(value) || 0]), [content]);
  const choice = (label: string, icon: 'menu' | 'pie', pie: boolean) => (
    <PressArea
      role="radio"
      aria-checked={isPie === pie}
      aria-label={label}
      onPress={() => setPie(pie)}
      style={pie && styles.apart}
    >
      <Icon name={icon} size={scaleSize(36)} color={isPie === pie ? primary_color : grey_color} />
    </PressArea>
  );
  return (
    <CardView style={styles.card}>
      <View style={styles.line}>
        <Text size="h2" color="dark" fontWeight="bold">
          {header.name}
        </Text>
        {tooltip && <Explanation text={tooltip} />}
        <Text size="h1" color="dark" fontWeight="bold" style={styles.value}>
          {amountText(header.value)}
        </Text>
      </View>
      {headerExtra && <ListItem title={headerExtra.name} extra={amountText(headerExtra.value)} />}
      <View style={styles.line}>
        <Text size="h3" color="grey" style={styles.title}>
          {contentTitle}
        </Text>
        {choice($t({ defaultMessage: '列表' }), 'menu', false)}
        {choice($t({ defaultMessage: '饼图' }), 'pie', true)}
      </View>
      {!content.length && <NoData text={$t({ defaultMessage: '暂无数据~' })} />}
      {!!content.length && isPie && (
        <View style={styles.chart}>
          <ChartWrapper type="pie" source={slices} />
        </View>
      )}
      {!isPie && content.map(({ name, value }) => <ListItem key={name} title={name} extra={amountText(value)} />)}
      {!isPie && !!content.length && grid && (
        <>
          <PressArea aria-expanded={isOpen} onPress={() => setOpen(!isOpen)} style={styles.unfold}>
            <Text size="h4" color="primary">
              {isOpen ? $t({ defaultMessage: '收起详情' }) : $t({ defaultMessage: '展开详情' })}
            </Text>
            <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={scaleSize(24)} color={primary_color} />
          </PressArea>
          {isOpen && <DataTable {...grid} />}
        </>
      )}
    </CardView>
  );
}

const styles = StyleSheet.create({
  card: { margin: whitespace_lg, marginBottom: 0 },
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace,
    paddingVertical: whitespace,
    paddingHorizontal: whitespace_lg,
  },
  title: { flex: 1 },
  // The press areas are larger than the pictures, and would cover each other's.
  apart: { marginLeft: whitespace },
  value: { flex: 1, textAlign: 'right' },
  chart: { height: scaleSize(400) },
  unfold: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    gap: whitespace,
    padding: whitespace_lg,
  },
});
