import { type ReactNode, useEffect } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { Page } from '#/components/page/Page';
import { draftOf, recordChanger, type SliceOf, useDocumentState } from '#/documents/documentStore';
import { InfoCard } from '#/documents/InfoCard';
import { yuanOrZero } from '#/services/fund/money';
import { $t } from '#/services/text/intl';
import { isUnsure, type MadeOnce } from '#/trade/fund/requestDrafts';

interface OfAccount {
  account: { id: string; name: string };
}

interface Props<Wish extends OfAccount> {
  slice: SliceOf<MadeOnce<Wish>>;
  /** The account that the screen is about. */
  account: OfAccount['account'];
  /** Begins a request. Returns the last one instead while its outcome is unknown. */
  begin: () => Promise<Wish | undefined>;
  /** Returns the text for a last request without a reply. `name` is that of its account. */
  unanswered: (name: string) => string;
  moneyOf: (record: Wish) => number;
  /** Draws the form. */
  children: (record: Wish, change: (update: (held: Wish) => Wish) => void) => ReactNode;
}

/** The screen of a request that an account makes once. It waits while the outcome for another account is unknown. */
export function AccountRequest<Wish extends OfAccount>(props: Props<Wish>) {
  const { slice, account, begin, unanswered, moneyOf, children } = props;
  const draft = draftOf(slice);
  const { record, attempt } = useDocumentState(draft, (state) => state);
  const { run: open } = useRequest(begin, {
    throttleInterval: 0,
    onSuccess: (last) => last && Modal.alert($t({ defaultMessage: '提示' }), unanswered(last.account.name)),
  });
  const { run: look } = useRequest(begin, {
    onSuccess: (last) => last && Toast.info($t({ defaultMessage: '还没有查到结果，请稍后再查询' }), 2),
  });
  const isOwn = record.account.id === account.id;
  const isWaiting = !isOwn && isUnsure({ attempt });
  // The reply to the other request may still come.
  useEffect(() => void open(), [open, account.id, isWaiting]);

  if (isOwn) return children(record, recordChanger(draft));
  if (!isWaiting) return <Page />;
  return (
    <Page>
      <ScrollView>
        <InfoCard
          title={$t({ defaultMessage: '上次操作未收到回复，请先确认结果' })}
          facts={[
            [$t({ defaultMessage: '账户名称' }), record.account.name],
            [$t({ defaultMessage: '金额' }), yuanOrZero(moneyOf(record))],
          ]}
        />
      </ScrollView>
      <ConfirmFooter onPress={() => void look()}>{$t({ defaultMessage: '查询结果' })}</ConfirmFooter>
    </Page>
  );
}
