import type { ReactNode } from 'react';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import type { SavedLink } from '#/documents/resultPage';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Outcome {
  type: 'success' | 'fail';
  title: string;
  /** Names what was changed, and opens it. */
  document?: SavedLink;
  message?: ReactNode;
}

interface Props extends ScreenProps<Outcome> {
  /** Where the records are looked after. */
  list: RouteName;
  /** Opens the list where the record stands now, such as `{ tab }`. */
  at?: object;
}

/** The result page after a record was saved or removed. It leads back to the list, which loads again. */
export const RecordSaved = ({ navigation, route, list, at }: Props) => (
  <Page>
    <Result
      {...route.params}
      actions={[
        { text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() },
        { text: $t({ defaultMessage: '继续操作' }), onPress: () => navigation.navigate(list, at) },
      ]}
    />
  </Page>
);
