import type { ComponentProps, ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { ActionFooter } from '#/components/button/ActionFooter';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Money } from '#/components/money/Money';
import { Page } from '#/components/page/Page';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { Text } from '#/components/text/Text';
import { InfoCard } from '#/documents/InfoCard';
import { $t } from '#/services/text/intl';

interface Props extends Pick<ComponentProps<typeof InfoCard>, 'facts'> {
  /** The goods that the line is about. */
  head: ReactNode;
  /** The money of the line, and the right to see it. */
  total?: Pick<ComponentProps<typeof Money>, 'price' | 'authority'>;
  onClose: () => void;
}

/** Shows one line of a document, which can't be changed here. */
export const LineDetails = ({ head, facts, total, onClose }: Props) => (
  <Page>
    <ScrollView>
      {head}
      <WhiteSpace />
      <InfoCard title={$t({ defaultMessage: '详情' })} facts={facts} />
    </ScrollView>
    {total ? (
      <ActionFooter
        left={
          <Text size="h3" color="dark">
            {$t({ defaultMessage: '小计：' })}
            <Money {...total} />
          </Text>
        }
        actions={[{ text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: onClose }]}
      />
    ) : (
      <ConfirmFooter onPress={onClose} />
    )}
  </Page>
);
