import { Linking, ScrollView, StyleSheet, View } from 'react-native';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { bottom_border_color, font_size_h3, whitespace } from '#/components/theme/themeTokens';
import { type AgreementSection, type AgreementTable, privacyAgreement } from '#/screens/user/privacyAgreement';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

const open = (url: string): void => void Linking.openURL(url).catch((error) => console.warn(error));

const Privacy = () => (
  <Page style={styles.page}>
    <ScrollView contentContainerStyle={styles.content}>
      {privacyAgreement.map((section) => (
        <Section key={section.heading} {...section} />
      ))}
    </ScrollView>
  </Page>
);

const Section = ({ heading, paragraphs, table }: AgreementSection) => (
  <View style={styles.section}>
    <Text role="heading" size="h1" color="dark" fontWeight="bold">
      {heading}
    </Text>
    {paragraphs.map((paragraph) =>
      typeof paragraph === 'string' ? (
        <Text key={paragraph} size="h3" color="dark" lineHeight={LINE}>
          {paragraph}
        </Text>
      ) : (
        <Text
          key={paragraph.url}
          role="link"
          size="h3"
          color="dark"
          style={styles.link}
          onPress={() => open(paragraph.url)}
        >
          {paragraph.text}
        </Text>
      ),
    )}
    {table && <Table {...table} />}
  </View>
);

/** Wider than a phone, so the table scrolls. */
const Table = ({ width, header, rows }: AgreementTable) => (
  <ScrollView horizontal>
    <View role="table" style={[styles.table, { width: scaleSize(width) }]}>
      {[header, ...rows].map((cells, row) => (
        <View key={cells[0]} role="row" style={[styles.row, isLong(cells) && styles.highRow]}>
          {cells.map((cell, column) => (
            <View
              key={header[column]}
              role={row ? 'cell' : 'columnheader'}
              style={[styles.cell, column === cells.length - 1 && styles.lastCell]}
            >
              <Text size="h4" color="dark" fontWeight={row ? undefined : 'bold'} style={!row && styles.centred}>
                {cell}
              </Text>
            </View>
          ))}
        </View>
      ))}
    </View>
  </ScrollView>
);

/** Whether a cell holds more than two lines of eight characters. */
const isLong = (cells: string[]) => cells.some((cell) => cell.length > 16);

const LINE = font_size_h3 * 1.6;
const line = { borderColor: bottom_border_color };

const styles = StyleSheet.create({
  page: { backgroundColor: '#fff' },
  content: { paddingHorizontal: scaleSize(15), paddingTop: whitespace, paddingBottom: scaleSize(60) },
  section: { gap: whitespace / 2, marginBottom: whitespace * 1.5 },
  link: { fontWeight: 'bold', textDecorationLine: 'underline' },
  table: { ...line, borderTopWidth: StyleSheet.hairlineWidth, borderLeftWidth: StyleSheet.hairlineWidth },
  row: { flexDirection: 'row', height: scaleSize(90) },
  highRow: { height: scaleSize(180) },
  cell: {
    ...line,
    width: scaleSize(240),
    justifyContent: 'center',
    paddingHorizontal: scaleSize(12),
    borderRightWidth: StyleSheet.hairlineWidth,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  lastCell: { flexGrow: 1, flexShrink: 1 },
  centred: { textAlign: 'center' },
});

export const StackScreen = defineScreen({
  name: 'user/privacy',
  component: Privacy,
  options: { title: $t({ defaultMessage: '隐私协议' }) },
});
