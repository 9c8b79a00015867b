import type { ReactNode } from 'react';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { goOnTo, type SavedLink } from '#/documents/resultPage';
import type { RouteName } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Outcome {
  type: 'success' | 'fail';
  title: string;
  /** Names the changed record, and opens it. */
  document?: SavedLink;
  message?: ReactNode;
  /** "返回首页" and "继续操作" unless given. */
  actions?: readonly { text: string; onPress: () => void }[];
}

interface Props extends ScreenProps<Outcome> {
  /** The list of these records. */
  list: RouteName;
  /** Opens the list where the record stands now, such as `{ tab }`. */
  at?: object;
}

/** The result page after a record was saved or removed. It leads back to the list, which loads again. */
export function RecordSaved({ navigation, route, list, at }: Props) {
  // A link may open this page without parameters.
  if (!route.params?.title) return <Page />;
  const actions = [
    { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
    { text: $t({ defaultMessage: '继续操作' }), onPress: () => goOnTo(navigation, list, at) },
  ];
  return (
    <Page>
      <Result actions={actions} {...route.params} />
    </Page>
  );
}

/** Defines the result page of records that are managed in a list. */
export const savedPage = ({ name, list }: { name: RouteName; list: RouteName }) =>
  defineScreen<Outcome>({
    name,
    component: (screen) => <RecordSaved {...screen} list={list} />,
    options: { title: '', headerBackVisible: false, gestureEnabled: false },
  });
