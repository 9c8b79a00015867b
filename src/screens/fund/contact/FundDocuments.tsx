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
  /** Absent where there is no account to ask about. */
  question?: AccountQuestion;
  businessTypes: readonly Option[];
  /** Stands above the documents, with the figures of the account in that time. */
  bar: (summary: ContactSummary) => ReactNode;
  /** What a document says at the right of its last line. */
  noteOf: (document: FundDocument) => string;
}

const PAGE = 100;

/** The documents of the current account, under their days. */
export function FundDocuments({ navigation, question, businessTypes, bar, noteOf }: Props) {
  const asked = JSON.stringify(question);
  /** Figures of an earlier question would be taken for those of this one. */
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
