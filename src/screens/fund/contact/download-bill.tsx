import dayjs from 'dayjs';
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormFields } from '#/components/form/FormFields';
import { picked } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { Chip, ChipRow } from '#/components/input/Chip';
import { ListItem } from '#/components/list/ListItem';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { pickFundGroup, pickSettlementUnits } from '#/components/picker/pickers';
import type { DateRange } from '#/services/dates/periods';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { getSrcgroup } from '#/trade/fund/contact/contactService';
import {
  findGroupUnits,
  type StatementWish,
  toggleType,
  unitsInWords,
  writeStatement,
} from '#/trade/fund/contact/statement';
import { statementDays, useStatement } from '#/trade/fund/useStatement';
import { findDefaultGroup } from '#/trade/payment/ownUnits';
import { useBusinessTypes } from '#/trade/payment/useBusinessTypes';

export interface Params {
  /** Today unless given. */
  date?: DateRange;
}

const dayOf = (date?: string): string => dayjs(date).format('YYYY-MM-DD');

/** Requests a statement of the current account from the fund server. */
function DownLoadBill({ route }: ScreenProps<Params>) {
  const unionUser = useSession((session) => session.unionUser);
  const [wish, setWish] = useState<Omit<StatementWish, 'businessTypes'>>(() => {
    const { start, end } = route.params?.date ?? {};
    return { start: dayOf(start), end: dayOf(end), units: [] };
  });
  const offered = useBusinessTypes(tellFailure);
  const [types, setTypes] = useState<readonly string[]>();
  const businessTypes = types ?? offered.map(({ value }) => value);
  const { data: usualGroup } = useLoad(findDefaultGroup, [], { onError: tellFailure });
  const group = wish.group ?? usualGroup;
  const all = useLoad(findGroupUnits);

  // Reads missing data again, as the statement needs them.
  const download = useStatement(async (wanted: StatementWish) =>
    writeStatement({
      ...wanted,
      group: wanted.group ?? (await findDefaultGroup()),
      units: wanted.units.length ? wanted.units : (all.data ?? (await findGroupUnits())),
    }),
  );

  return (
    <Page>
      <ScrollView>
        <FormFields
          draft={wish}
          onChange={setWish}
          groups={[
            {
              rows: [
                {
                  type: 'choice',
                  title: $t({ defaultMessage: '源组织' }),
                  text: group?.name,
                  placeholder: $t({ defaultMessage: '请选择' }),
                  open: async () =>
                    picked(pickFundGroup({ data: await getSrcgroup(), value: group }), (_, chosen) => ({
                      group: chosen,
                    })),
                },
              ],
            },
            {
              rows: [
                statementDays(wish),
                {
                  type: 'choice',
                  title: $t({ defaultMessage: '选择往来单位' }),
                  text: unitsInWords(wish.units),
                  open: () => picked(pickSettlementUnits({ value: wish.units, unionUser }), (_, units) => ({ units })),
                },
              ],
            },
          ]}
        />
        <ListItem title={$t({ defaultMessage: '单据类型' })}>
          <ChipRow>
            {offered.map(({ label, value }) => (
              <Chip
                key={value}
                active={businessTypes.includes(value)}
                onPress={() => setTypes(toggleType(businessTypes, value))}
              >
                {label}
              </Chip>
            ))}
          </ChipRow>
        </ListItem>
      </ScrollView>
      <ConfirmFooter onPress={() => download({ ...wish, group, businessTypes })} />
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'fund/contact/download-bill',
  component: DownLoadBill,
  options: { title: $t({ defaultMessage: '对账单下载' }) },
});
