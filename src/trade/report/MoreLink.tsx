import { PressArea } from '#/components/button/PressArea';
import { Text } from '#/components/text/Text';
import { $t } from '#/services/text/intl';

interface Props {
  onPress: () => void;
  /** The text of the link; "查看更多" unless given. */
  children?: string;
}

/** A link from a short list to the complete one. */
export const MoreLink = ({ onPress, children = $t({ defaultMessage: '查看更多' }) }: Props) => (
  <PressArea onPress={onPress}>
    <Text size="h4" color="primary">
      {children}
    </Text>
  </PressArea>
);
