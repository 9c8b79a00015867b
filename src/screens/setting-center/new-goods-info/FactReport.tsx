import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Page } from '#/components/page/Page';
import type { Fact } from '#/documents/DocumentRow';
import { InfoCard } from '#/documents/InfoCard';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

interface Props {
  navigation: ScreenNavigation;
  entries: { key: number | string; title?: string; facts: Fact[] }[];
}

/** Shows a card for each entry. */
export const FactReport = ({ navigation, entries }: Props) => (
  <Page>
    <ScrollView>
      {entries.map(({ key, ...entry }) => (
        <InfoCard key={key} {...entry} />
      ))}
    </ScrollView>
    <ConfirmFooter onPress={() => navigation.goBack()}>{$t({ defaultMessage: '返回' })}</ConfirmFooter>
  </Page>
);
