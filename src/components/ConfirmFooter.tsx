import { Button } from '#/components/Button';
import { Card } from '#/components/Card';
import { Footer } from '#/components/Footer';
import { $t } from '#/services/intl';

interface Props {
  onPress: () => void;
  disabled?: boolean;
  /** "确定" unless given. */
  children?: string;
}

/** One large button at the foot of a screen. */
export const ConfirmFooter = ({ onPress, disabled, children = $t({ defaultMessage: '确定' }) }: Props) => (
  <Footer>
    <Card>
      <Button type="primary" disabled={disabled} onPress={onPress}>
        {children}
      </Button>
    </Card>
  </Footer>
);
