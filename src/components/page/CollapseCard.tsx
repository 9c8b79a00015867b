import { type ComponentProps, type ReactNode, useState } from 'react';
import { StyleSheet } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Card } from '#/components/page/Card';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { font_color_grey, font_size, whitespace } from '#/components/theme/themeTokens';

interface Props extends Pick<ComponentProps<typeof Card>, 'size' | 'style'> {
  title: string;
  /** Whether the card is open at first. */
  defaultActive?: boolean;
  onChange?: (open: boolean) => void;
  children?: ReactNode;
}

/** A card whose header opens and closes it. */
export function CollapseCard({ title, size, style, defaultActive = true, onChange, children }: Props) {
  const [isOpen, setOpen] = useState(defaultActive);
  const toggle = () => {
    setOpen(!isOpen);
    onChange?.(!isOpen);
  };
  const header = (
    <Touchable aria-expanded={isOpen} onPress={toggle} style={styles.header}>
      <Text size="h1" color="dark" fontWeight="bold" style={styles.title}>
        {title}
      </Text>
      <Icon name={isOpen ? 'arrow-up' : 'arrow-down'} size={font_size} color={font_color_grey} />
    </Touchable>
  );
  return (
    <Card header={header} size={size} style={style}>
      {isOpen ? children : undefined}
    </Card>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: whitespace },
  title: { flexShrink: 1 },
});
