import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Page } from '#/components/page/Page';

interface SectionProps {
  title: string;
  /** The value of the wheels below. */
  value: string;
  /** The wheels. */
  children: ReactNode;
}

export const PeriodSection = ({ title, value, children }: SectionProps) => (
  <List>
    <ListItem title={title} extra={value} />
    {children}
  </List>
);

/** A page of wheels, one section for each end of a period. */
export const PeriodPage = ({ onConfirm, children }: { onConfirm: () => void; children: ReactNode }) => (
  <Page>
    <ScrollView>{children}</ScrollView>
    <ConfirmFooter onPress={onConfirm} />
  </Page>
);
