import { ListItem } from '#/components/list/ListItem';
import { Search } from '#/components/list/Search';
import { Text } from '#/components/text/Text';
import { WHOLE_LIST } from '#/services/http/paging';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { type FundSupplier, listSupplierService } from '#/trade/fund/supplier/supplierFundService';

/** Shows the suppliers in the branch's ledger. They are read in one answer and searched on the device. */
const FundSuppliers = () => (
  <Search<FundSupplier>
    preFetch
    renews={false}
    delay={300}
    limit={WHOLE_LIST}
    placeholder={$t({ defaultMessage: '输入供应商代码或名称' })}
    fetch={() => listSupplierService({ branch_id: getSession().user.branchUserCenterId })}
    filter={({ supplier_code, supplier_name }, text) => mentions(text, supplier_code, supplier_name)}
    keyExtractor={({ supplier_code }) => supplier_code}
    renderItem={({ item: supplier }) => {
      const contact = [supplier.supplier_linkman, supplier.supplier_linktel].filter(Boolean).join('|');
      return (
        <ListItem onPress={() => navigate('fund/supplier-fund-accounts/list', { supplier })}>
          <Text size="h2" color="dark">
            {supplier.supplier_code}|{supplier.supplier_name}
          </Text>
          {!!contact && (
            <Text size="h4" color="grey">
              {contact}
            </Text>
          )}
        </ListItem>
      );
    }}
  />
);

export const StackScreen = defineScreen({
  name: 'fund/supplier-fund-accounts/supplier-list',
  component: FundSuppliers,
  options: { title: $t({ defaultMessage: '供应商资金账务' }) },
});
