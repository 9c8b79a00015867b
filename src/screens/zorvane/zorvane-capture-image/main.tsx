import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView } from 'react-native';
import { Button } from '#/components/button/Button';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { NoData } from '#/components/page/NoData';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { canLookInside } from '#/components/web/ScriptedPage';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { pageAddress } from '#/trade/mall/capture/capturedPage';
import { zorvaneCaptureImageSlice } from '#/trade/mall/mallDrafts';

const terms = () =>
  $t({
    defaultMessage:
      '批量抓图为Tamblo开发的图片获取工具，通过该工具可以快速获取网络上公开显示的图片资源。抓图过程中，可能会消耗大量流量（如使用4G/5G网络）并引起手机发热，请酌情使用该功能。 Tamblo没有相关图片的使用版权，亦无法获取相关图片是否拥有版权信息。如需将图片用于商业用途，请自行判断图片版权信息或联系图片提供方，Tamblo不提供相关版权服务。 因使用图片引起的版权或其他问题，由使用者或商家自行承担相关责任。 该功能最终解释权归Tamblo所有。',
  });

/** Asks for the address of a page whose pictures are captured. Earlier addresses are offered. */
function CaptureImages({ navigation, route }: ScreenProps) {
  const history = draftOf(zorvaneCaptureImageSlice);
  const pages = useDocumentState(history, ({ htmls }) => htmls);
  const [address, setAddress] = useState('');
  const tell = useEffectEvent(() =>
    Modal.alert($t({ defaultMessage: '使用须知' }), terms(), [
      { text: $t({ defaultMessage: '退出' }), onPress: () => closeScreen(navigation, route) },
      { text: $t({ defaultMessage: '同意' }) },
    ]),
  );
  useEffect(() => {
    if (canLookInside()) tell();
  }, []);
  if (!canLookInside()) return <NoData text={$t({ defaultMessage: '浏览器中不能抓取网页图片，请在手机应用中使用' })} />;

  const open = (html: string) => navigation.navigate('zorvane/zorvane-capture-image/detail', { html });
  const openTyped = () => {
    const page = pageAddress(address);
    if (page) open(page.href);
    else Modal.error($t({ defaultMessage: '请输入需要抓图的网址' }));
  };
  const forget = async () => {
    if (await confirm($t({ defaultMessage: '请确认是否清空历史记录?' })))
      history.dispatch(zorvaneCaptureImageSlice.actions.setOrder([]));
  };
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <InputItem
          title={$t({ defaultMessage: '页面网址' })}
          aria-label={$t({ defaultMessage: '页面网址' })}
          placeholder={$t({ defaultMessage: '输入或者复制需要抓图的网址' })}
          keyboardType="url"
          autoCapitalize="none"
          autoCorrect={false}
          value={address}
          onChangeText={setAddress}
        />
        {pages.length > 0 && (
          <>
            <WhiteSpace />
            <ListItem
              title={$t({ defaultMessage: '历史记录' })}
              extra={
                <Button size="xs" type="ghost" onPress={() => void forget()}>
                  {$t({ defaultMessage: '清空' })}
                </Button>
              }
            />
            {pages.map(({ html, title }, place) => (
              <ListItem key={place} arrow title={`${title}${html}`} onPress={() => open(html)} />
            ))}
          </>
        )}
      </ScrollView>
      <ConfirmFooter onPress={openTyped}>{$t({ defaultMessage: '确认' })}</ConfirmFooter>
    </Form>
  );
}

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-capture-image/main',
  component: CaptureImages,
  options: { title: $t({ defaultMessage: '批量抓图' }) },
});
