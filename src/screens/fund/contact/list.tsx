import { useState } from 'react';
import { oneDay, Queries } from '#/components/filter/Queries';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Loaded } from '#/components/page/Loaded';
import { StoreName } from '#/components/text/StoreName';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { AccountFigures } from '#/screens/fund/contact/AccountFigures';
import { BusinessTypeCards } from '#/screens/fund/contact/BusinessTypeCards';
import { FundDocuments } from '#/screens/fund/contact/FundDocuments';
import { RefundSheet } from '#/screens/fund/contact/RefundSheet';
import { useUnitBalances } from '#/screens/fund/contact/useUnitBalances';
import { getRuleConfig } from '#/services/fund/fundPaymentService';
import { twoDecimals } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { fundRight, useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { ContactSummary } from '#/trade/fund/contact/contactService';
import { EVERY_GROUP, EVERY_UNIT, findOwnAccount, type KnownUnit, type OwnAccount } from '#/trade/fund/contact/holder';
import { beginRefund, refundable } from '#/trade/fund/contact/refund';
import { STATEMENT_RIGHT } from '#/trade/fund/contact/statement';
import { isUnsure, refundSlice } from '#/trade/fund/requestDrafts';
import { SelectUnit } from '#/trade/fund/UnitBar';
import { businessTypeName, useBusinessTypes } from '#/trade/payment/useBusinessTypes';

export interface Params {
  /** The business type that is shown first. */
  type?: string;
}

/** Shows the documents of one business type's account by day. */
function CurrentAccount({ navigation, route, own }: ScreenProps<Params> & { own: OwnAccount }) {
  const { group = EVERY_GROUP } = own;
  const [unit, setUnit] = useState<KnownUnit>(own.unit ?? EVERY_UNIT);
  const [range, setRange] = useState(oneDay);
  const businessTypes = useBusinessTypes(tellFailure);
  const [chosen, setChosen] = useState(route.params?.type);
  const active = Math.max(
    0,
    businessTypes.findIndex(({ value }) => value === chosen),
  );
  const businessType = businessTypes[active]?.value ?? '';
  const { ownGroup, unitsOf, lookAgain } = useUnitBalances(navigation, { group: own.group, unit }, businessTypes);
  const units = unitsOf(active);
  const changeRange = (next: typeof range) => {
    setRange(next);
    lookAgain();
  };
  const changeUnit = (next: KnownUnit) => {
    setUnit(next);
    lookAgain();
  };
  const [isRefunding, setRefunding] = useState(false);
  const isOpen = useDocumentState(draftOf(refundSlice), isUnsure);

  const { data: rules, reload: readRulesAgain } = useLoad(getRuleConfig, [], { onError: tellFailure });
  useReturn(navigation, () => rules || readRulesAgain());
  const mayDownload = useMay(fundRight(STATEMENT_RIGHT));
  const recharge = {
    title: $t({ defaultMessage: '充值' }),
    onPress: () =>
      navigation.navigate('fund/contact/recharge', { date: range, unit, defaultGroup: group, ruleConfig: rules }),
  };
  const download = {
    title: $t({ defaultMessage: '账单下载' }),
    disabled: !mayDownload,
    onPress: () => navigation.navigate('fund/contact/download-bill', { date: range }),
  };
  useHeaderActions(navigation, [rules?.enable_tamblo_pay_recharge ? recharge : download]);

  const openBalance = () =>
    navigation.navigate('fund/contact/balance-detail', {
      group,
      unit,
      business_type: businessType,
      groupName: ownGroup?.name ?? '',
      calculationType: own.unit ? 2 : 1,
      orderType: businessTypes.map(({ label: title, value }) => ({ title, value })),
      defaultDate: range,
    });
  const openFreezes = () =>
    navigation.navigate('fund/contact/freeze-list', { group, unit, business_type: businessType, dst_group: ownGroup });
  const { run: askRefund } = useRequest(
    () => beginRefund({ business_type: businessType, src_group_id: group.id, balances: units ?? [] }),
    {
      onSuccess(last) {
        if (!last || last.business_type === businessType) return setRefunding(true);
        const type = businessTypeName(businessTypes, last.business_type);
        Modal.alert(
          $t({ defaultMessage: '提示' }),
          $t({ defaultMessage: '“{type}”的退款申请还没有查到结果，请稍后再试' }, { type }),
        );
      },
    },
  );
  const figures = ({ amount, frozen_amount, balance }: ContactSummary) => [
    {
      label: $t({ defaultMessage: '余额' }),
      amount,
      // Without a group the details would be those of all accounts.
      way: own.group && { text: $t({ defaultMessage: '余额明细' }), open: openBalance },
    },
    {
      label: $t({ defaultMessage: '冻结' }),
      amount: frozen_amount,
      // The freezes can only be read once the group is known.
      way: own.group && ownGroup && { text: $t({ defaultMessage: '冻结单' }), open: openFreezes },
    },
    {
      label: $t({ defaultMessage: '可用' }),
      amount: balance,
      way: (isOpen || units?.some((each) => refundable(each) > 0)) && {
        text: $t({ defaultMessage: '申请退款' }),
        open: () => void askRefund(),
      },
    },
  ];

  return (
    <>
      <FundDocuments
        navigation={navigation}
        question={own.group && { group, unit, businessType, range }}
        businessTypes={businessTypes}
        noteOf={({ balance }) => $t({ defaultMessage: '记账户余额 {amount}' }, { amount: twoDecimals(balance) })}
        bar={(summary) => (
          <>
            <Queries
              value={range}
              onChange={changeRange}
              other={
                own.unit ? (
                  <SelectUnit unit={{ ...own.unit, ...unit }} onChange={changeUnit} />
                ) : (
                  <StoreName label={$t({ defaultMessage: '往来单位' })}>{ownGroup?.name ?? ''}</StoreName>
                )
              }
            />
            <BusinessTypeCards businessTypes={businessTypes} active={active} unitsOf={unitsOf} onChange={setChosen} />
            <AccountFigures figures={figures(summary)} />
          </>
        )}
      />
      {isRefunding && (
        <RefundSheet type={businessTypeName(businessTypes, businessType)} onClose={() => setRefunding(false)} />
      )}
    </>
  );
}

function AccountScreen(props: ScreenProps<Params>) {
  const own = useLoad(findOwnAccount);
  return <Loaded from={own}>{(found) => <CurrentAccount {...props} own={found} />}</Loaded>;
}

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/list',
  component: AccountScreen,
  options: { title: $t({ defaultMessage: '往来对账(记账户流水)' }) },
});
