import type { ReactNode } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { stateTag } from '#/trade/transfer/application/applicationDocument';
import {
  type ApplicationListParams,
  filterFields,
  findTransferApplications,
  firstFilter,
  type InternalApplicationFilter,
  keepFilter,
} from '#/trade/transfer/application/applicationFilter';
import type { ListedApplication } from '#/trade/transfer/application/innerOrderService';

interface Props {
  navigation: ScreenNavigation;
  params: ApplicationListParams | undefined;
  onOpen: (order: ListedApplication) => void;
  /** Called with the number of a scanned application. The camera opens from the title bar. */
  onScan: (orderFid: string) => unknown;
  /** Drawn above the rows. */
  bar?: ReactNode;
  footer?: ReactNode;
}

/** Returns the label of the answer's remark: the application was returned, rejected or replied to. */
function answerLabel({ innerOrderStateCode }: ListedApplication): string {
  if (innerOrderStateCode === 1) return $t({ defaultMessage: '退回备注：' });
  if (innerOrderStateCode === 19) return $t({ defaultMessage: '拒绝备注：' });
  return $t({ defaultMessage: '批复备注：' });
}

/** The list of internal applications, for the shops that apply and the centre that replies. */
export function ApplicationList({ navigation, params, onOpen, onScan, bar, footer }: Props) {
  const { state, date } = params ?? {};
  const first = useLoad(() => firstFilter({ state, date }), [state, date]);
  return (
    <Loaded from={first}>
      {(usual) => (
        <DocumentList<ListedApplication, InternalApplicationFilter>
          navigation={navigation}
          search={{ placeholder: $t({ defaultMessage: '请输入门店代码、名称、申请单号' }), onScan, scansAbove: true }}
          filter={{ defaultValue: usual, data: filterFields(), onChange: keepFilter }}
          bar={bar}
          fetch={findTransferApplications}
          keyExtractor={({ innerOrderFid }) => innerOrderFid}
          renderItem={(order) => (
            <DocumentRow
              number={order.innerOrderFid}
              state={stateTag(order)}
              onPress={() => onOpen(order)}
              facts={[
                [$t({ defaultMessage: '申请门店：' }), order.branchName],
                order.innerOrderType === '直调申请' && [$t({ defaultMessage: '调往门店：' }), order.outBranchName],
                [
                  $t({ defaultMessage: '申请类型：' }),
                  `${inWords(order.innerOrderType)} · ${order.innerOrderCreateTime}`,
                ],
                !!order.innerOrderMemo && [$t({ defaultMessage: '申请备注：' }), order.innerOrderMemo],
                !!order.innerOrderApproveMemo && [answerLabel(order), order.innerOrderApproveMemo],
              ]}
            />
          )}
          footer={footer}
        />
      )}
    </Loaded>
  );
}
