import { PressArea } from '#/components/button/PressArea';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Props {
  onPress: () => void;
  /** "查看更多" unless given. */
  children?: string;
}

/** Leads from a short list to the whole one. */
export const MoreLink = ({ onPress, children = $t({ defaultMessage: '查看更多' }) }: Props) => (
  <PressArea onPress={onPress}>
    <Text size="h4" color="primary">
      {children}
    </Text>
  </PressArea>
);
