import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { isAllowed } from '#/components/session/isAllowed';
import { PRESET } from '#/services/dates/presets';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

const PENDING = 1;
const since = { date: PRESET.month, state: PENDING };

/** Returns the function that opens a list, if the user has the right. */
const guarded = (right: string, open: (own: { label: string; value: number }) => void) => () => {
  const { branchName, branchNum } = getSession().user;
  if (isAllowed(right)) open({ label: branchName, value: branchNum });
};

/** Links to transfers that aren't audited yet, as they would make a count wrong. */
export const PendingTransfers = () => (
  <List renderHeader={$t({ defaultMessage: '盘点前请先处理未审核的调拨单据' })}>
    <ListItem
      arrow
      title={$t({ defaultMessage: '未审核调出单' })}
      onPress={guarded('调出单查看', (outBranch) =>
        navigate('vio/transfer-out-orders/orders', { filter: { outBranch, ...since } }),
      )}
    />
    <ListItem
      arrow
      title={$t({ defaultMessage: '未审核调入单' })}
      onPress={guarded('调入单查看', (branch) =>
        navigate('vio/transfer-in-orders/orders', { filter: { branch, ...since } }),
      )}
    />
  </List>
);
