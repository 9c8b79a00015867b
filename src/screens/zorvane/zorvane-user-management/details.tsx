import dayjs from 'dayjs';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { useLoad } from '#/components/hooks/useLoad';
import { ListItem } from '#/components/list/ListItem';
import { QrCode } from '#/components/media/QrCode';
import { choose } from '#/components/overlay/ask';
import { Popup } from '#/components/overlay/Popup';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { PickItem } from '#/components/picker/PickItem';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import { type Step, useSteps } from '#/documents/steps';
import { serverNow } from '#/services/http/serverClock';
import {
  CHOOSE_STORE,
  type ZorvaneSelfShippedCode,
  type ZorvaneUserBranch,
  zorvaneSelfShippedCodeCreate,
  zorvaneSelfShippedCodeRead,
  zorvaneUserManagementRead,
  zorvaneUserManagementSave,
} from '#/services/mall/zorvaneUserService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { pickMallStores } from '#/trade/mall/pickMallStores';
import { type Validity, validityOf } from '#/trade/mall/userStore';

const mayEdit = () => may(CHOOSE_STORE);

/** The store of the user, and the code that buyers scan there to fetch their goods. */
interface Known {
  own: ZorvaneUserBranch;
  code?: ZorvaneSelfShippedCode;
}
async function readStore(): Promise<Known> {
  const own = await zorvaneUserManagementRead();
  return { own, code: own.id === undefined ? undefined : await zorvaneSelfShippedCodeRead(own.id) };
}

const validities = (): Record<Validity, string> => ({
  today: $t({ defaultMessage: '当天有效' }),
  forever: $t({ defaultMessage: '永久有效' }),
  over: $t({ defaultMessage: '已过期' }),
});

/** `all_branch` is sent as it was read, as this screen doesn't change it. */
const storeChange = (): Step<ZorvaneUserBranch> => ({
  text: $t({ defaultMessage: '选择门店' }),
  isOffered: mayEdit,
  act: ({ id, all_branch }) => zorvaneUserManagementSave({ id, all_branch }),
});

/** Makes a new code. The previous one becomes invalid. */
const newCode = (isFirst: boolean): Step<{ store: number; deadline?: string }> => ({
  text: isFirst ? $t({ defaultMessage: '生成提货码' }) : $t({ defaultMessage: '重新生成' }),
  isOffered: mayEdit,
  checks: [
    async (now) => {
      const { today, forever } = validities();
      const validity = await choose($t({ defaultMessage: '有效期' }), [
        { label: today, value: 'today' },
        { label: forever, value: 'forever' },
      ]);
      if (!validity) return false;
      return {
        doc: { ...now, deadline: validity === 'today' ? dayjs(serverNow()).format('YYYY-MM-DD') : undefined },
        next: 'goOn',
      };
    },
  ],
  act: ({ store: branch_id, deadline }) => zorvaneSelfShippedCodeCreate({ branch_id, deadline }),
});

function StoreSettings({ own, code, reload }: Known & { reload: () => void }) {
  const take = useSteps(reload);
  /** Whether the user has cleared the choice. The mall keeps the store until another one is chosen. */
  const [isEmptied, setEmptied] = useState(false);
  const { id, name = '', all_branch } = isEmptied ? {} : own;
  return (
    <Page>
      <ScrollView>
        <PickItem
          title={$t({ defaultMessage: '核销门店' })}
          extra={name}
          disabled={!mayEdit()}
          pick={() => pickMallStores(id === undefined ? [] : [{ value: id, label: name }], { multiple: false })}
          onChange={([store]) => {
            setEmptied(!store);
            if (store) void take(storeChange(), { id: store.value, all_branch: own.all_branch });
          }}
        />
        {all_branch && (
          <ListItem title={$t({ defaultMessage: '核销范围' })} extra={$t({ defaultMessage: '全部门店' })} />
        )}
        {id !== undefined && <PickUpCode store={id} code={code} take={take} />}
      </ScrollView>
    </Page>
  );
}

interface CodeProps {
  store: number;
  code?: ZorvaneSelfShippedCode;
  take: ReturnType<typeof useSteps>;
}

/** Shows the code that buyers scan to fetch their goods. */
function PickUpCode({ store, code, take }: CodeProps) {
  const [isShown, setShown] = useState(false);
  const renewal = newCode(!code);
  return (
    <>
      <View style={styles.gap} />
      <InfoCard
        title={$t({ defaultMessage: '提货码' })}
        facts={[
          [$t({ defaultMessage: '提货码' }), code?.code ?? '-'],
          !!code && [$t({ defaultMessage: '有效期' }), validities()[validityOf(code)]],
        ]}
        footer={
          <View style={styles.buttons}>
            {renewal.isOffered({ store }) && (
              <Button size="sm" type="ghost" onPress={() => void take(renewal, { store })}>
                {renewal.text}
              </Button>
            )}
            {code && (
              <Button size="sm" type="primary" onPress={() => setShown(true)}>
                {$t({ defaultMessage: '查看二维码' })}
              </Button>
            )}
          </View>
        }
      />
      {code && (
        <Popup title={$t({ defaultMessage: '提货码' })} closeIcon visible={isShown} onClose={() => setShown(false)}>
          <View style={styles.code}>
            <QrCode text={code.code} size={CODE_SIZE} aria-label={$t({ defaultMessage: '提货码' })} />
          </View>
        </Popup>
      )}
    </>
  );
}

/** Chooses the store whose orders the user handles. */
function ZorvaneUserDetail() {
  const known = useLoad(readStore);
  return <Loaded from={known}>{(store) => <StoreSettings {...store} reload={() => void known.reload()} />}</Loaded>;
}

const CODE_SIZE = 320;
const styles = StyleSheet.create({
  gap: { height: whitespace },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: whitespace },
  code: { alignItems: 'center', padding: whitespace_lg },
});

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-user-management/details',
  component: ZorvaneUserDetail,
  options: { title: $t({ defaultMessage: '商城核销设置' }) },
});
