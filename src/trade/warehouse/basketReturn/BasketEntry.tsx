import { type ReactNode, useState } from 'react';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { useLoad } from '#/components/hooks/useLoad';
import { List } from '#/components/list/List';
import { VirtualList } from '#/components/list/VirtualList';
import { tellFailure } from '#/components/overlay/tellFailure';
import { LoadFailure } from '#/components/page/LoadFailure';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Spin } from '#/components/page/Spin';
import { PickItem } from '#/components/picker/PickItem';
import { type BranchName, pickOwnBranch } from '#/components/picker/pickers';
import { whitespace } from '#/components/theme/themeTokens';
import { useDocumentState } from '#/documents/documentStore';
import { messageOf } from '#/services/http/reply';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { BasketDialog } from '#/trade/warehouse/basketReturn/BasketDialog';
import { BasketLine } from '#/trade/warehouse/basketReturn/BasketLine';
import { BasketTotals } from '#/trade/warehouse/basketReturn/BasketTotals';
import {
  basketTotals,
  depositOf,
  type EnteredBaskets,
  ofStore,
  type StoreBaskets,
  storeOf,
  withBasketStock,
  withCounts,
} from '#/trade/warehouse/basketReturn/basketReturn';
import type { BasketReturn } from '#/trade/warehouse/basketReturn/basketReturnKind';

interface Props {
  navigation: ScreenNavigation;
  basketReturn: BasketReturn;
  /** Reads the baskets that a store can return. */
  find: (storeNum: number) => Promise<StoreBaskets>;
  /** Rows below the store. */
  children?: ReactNode;
  /** The text of the button; "提交" unless given. */
  action?: string;
  onSubmit: () => void;
}

async function loadStock(basketReturn: BasketReturn, store: BranchName, find: Props['find']): Promise<void> {
  const found = await find(store.branchNum);
  const draft = basketReturn.get();
  // Another store may have been chosen meanwhile.
  if (storeOf(draft).branchNum === store.branchNum) basketReturn.set(withBasketStock(draft, store, found));
}

/** A form for the baskets that a store returns or has lost. */
export function BasketEntry({ navigation, basketReturn, find, children, action, onSubmit }: Props) {
  const draft = useDocumentState(basketReturn, (state) => state);
  const { branchNum, branchName } = storeOf(draft);
  const isSaved = !!draft.basketReturnOrderFid;
  const change = (next: (state: typeof draft) => typeof draft) => basketReturn.set(next(basketReturn.get()));

  const { error, isLoading, reload } = useLoad(
    async () => isSaved || loadStock(basketReturn, { branchNum, branchName }, find),
    [basketReturn, branchNum, branchName, find, isSaved],
    // Shows no error on another screen.
    { onError: (reason) => navigation.isFocused() && tellFailure(reason) },
  );

  const [open, setOpen] = useState<EnteredBaskets>();
  const totals = basketTotals(
    draft.baskets.map(({ containerPrice, returnQty, lossQty }) => ({
      price: containerPrice,
      returned: returnQty,
      lost: lossQty,
    })),
  );

  return (
    <Page>
      <List>
        <PickItem
          title={$t({ defaultMessage: '申请门店' })}
          required
          disabled={isSaved}
          extra={branchName}
          placeholder={$t({ defaultMessage: '点击选择申请门店' })}
          pick={() => pickOwnBranch({ value: branchName ? { branchNum, branchName } : undefined })}
          onChange={(chosen: BranchName) =>
            change((now) => ofStore(now, { branchNum: chosen.branchNum, branchName: chosen.branchName }))
          }
        />
        {children}
      </List>
      <VirtualList
        data={draft.baskets}
        extraData={isSaved}
        keyExtractor={({ _id }) => _id}
        contentContainerStyle={{ flexGrow: 1, gap: whitespace, paddingVertical: whitespace }}
        ListEmptyComponent={<Empty isLoading={isLoading} error={error} onRetry={() => void reload()} />}
        renderItem={({ item }) => <CountedLine baskets={item} onPress={isSaved ? undefined : () => setOpen(item)} />}
      />
      <SubmitFooter
        left={
          <BasketTotals
            lines={[
              [$t({ defaultMessage: '还筐数量：' }), totals.returned],
              [$t({ defaultMessage: '报损数量：' }), totals.lost],
            ]}
          />
        }
        center={false}
        right={action}
        disabled={isLoading}
        onSubmit={onSubmit}
      />
      {open && (
        <BasketDialog
          baskets={open}
          rules={draft.rules}
          onConfirm={(edited) => change((now) => withCounts(now, edited))}
          onClosed={() => setOpen(undefined)}
        />
      )}
    </Page>
  );
}

interface EmptyProps {
  isLoading: boolean;
  error: unknown;
  onRetry: () => void;
}

function Empty({ isLoading, error, onRetry }: EmptyProps) {
  if (isLoading) return <Spin />;
  return error === undefined ? <NoData /> : <LoadFailure message={messageOf(error)} onRetry={onRetry} />;
}

function CountedLine({ baskets, onPress }: { baskets: EnteredBaskets; onPress?: () => void }) {
  const { containerPrice = 0, qty, returnQty, lossQty } = baskets;
  const counted = (quantity: number | string, money: number) =>
    $t({ defaultMessage: '{quantity}个/￥{money}' }, { quantity, money });
  return (
    <BasketLine
      name={baskets.containerName}
      rows={[
        [
          $t({ defaultMessage: '￥{price}/个' }, { price: containerPrice }),
          `${$t({ defaultMessage: '在库数量：' })}${counted(qty ?? '-', depositOf(containerPrice, qty))}`,
        ],
        [$t({ defaultMessage: '还筐数量' }), counted(returnQty || 0, depositOf(containerPrice, returnQty))],
        [$t({ defaultMessage: '报损数量' }), counted(lossQty || 0, depositOf(containerPrice, lossQty))],
      ]}
      onPress={onPress}
    />
  );
}
