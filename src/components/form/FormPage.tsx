import type { ReactNode } from 'react';
import { ScrollView } from 'react-native';
import { FormFields, type FormFieldsProps } from '#/components/form/FormFields';
import { Page } from '#/components/page/Page';

interface Props<Draft extends object> extends FormFieldsProps<Draft> {
  /** Stands above the fields and scrolls with them. */
  head?: ReactNode;
  /** Stands below the fields and doesn't scroll, such as the button that saves. */
  children?: ReactNode;
}

/** A screen that is one form. */
export const FormPage = <Draft extends object>({ head, children, ...fields }: Props<Draft>) => (
  <Page>
    <ScrollView keyboardShouldPersistTaps="handled">
      {head}
      <FormFields {...fields} />
    </ScrollView>
    {children}
  </Page>
);
