import type { ReactNode } from 'react';
import { DocumentList } from '#/documents/DocumentList';
import { ContactDayHeading, FundDocumentRow } from '#/screens/fund/contact/FundDocumentRow';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import type { Option } from '#/services/text/sharedEnums';
import { type AccountQuestion, findDocuments, NO_SUMMARY } from '#/trade/fund/contact/accountQuery';
import type { ContactPage, ContactSummary, FundDocument } from '#/trade/fund/contact/contactService';
import { auditDay } from '#/trade/fund/contact/fundDocument';

interface Props {
  navigation: ScreenNavigation;
  /** Undefined without an account. */
  question?: AccountQuestion;
  businessTypes: readonly Option[];
  /** Returns the bar above the documents, with the figures of the account in the period. */
  bar: (summary: ContactSummary) => ReactNode;
  /** Returns the text at the right of a document's last line. */
  noteOf: (document: FundDocument) => string;
}

const PAGE = 100;

/** Shows the documents of the current account by day. */
export function FundDocuments({ navigation, question, businessTypes, bar, noteOf }: Props) {
  const asked = JSON.stringify(question);
  /** Returns the summary only if it belongs to the current request. */
  const summaryOf = (answer?: ContactPage & { asked?: string }) =>
    (answer?.asked === asked && answer?.responses) || NO_SUMMARY;
  return (
    <DocumentList<FundDocument, object, ContactPage & { asked?: string }>
      navigation={navigation}
      inputs={[asked]}
      limit={PAGE}
      fetch={async ({ page, limit: size }) => ({
        ...(question && (await findDocuments(question, { page, size }))),
        asked,
      })}
      rowsOf={({ content }) => content ?? []}
      keyExtractor={({ id }) => id}
      bar={(answer) => bar(summaryOf(answer))}
      groups={(answer) => ({
        of: auditDay,
        heading(day) {
          const told = summaryOf(answer).total_amount_response_list.find(({ date }) => date?.slice(0, 10) === day);
          return told && <ContactDayHeading day={told} />;
        },
      })}
      gap={0}
      renderItem={(document) => (
        <FundDocumentRow
          document={document}
          businessTypes={businessTypes}
          note={noteOf(document)}
          onPress={() => navigation.navigate('fund/contact/detail', { contact: document })}
        />
      )}
    />
  );
}
