import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

/** Shown to a company with several accounts for messages, which it has to merge first. */
const SeveralAccounts = ({ navigation }: ScreenProps) => (
  <Page>
    <Result
      type="fail"
      title={$t({ defaultMessage: '提示' })}
      message={$t({ defaultMessage: '发现您存在多个短信ID，请到Tamblo零售后台消息中心执行合并操作' })}
      actions={[{ text: $t({ defaultMessage: '返回首页' }), onPress: () => navigation.popToTop() }]}
    />
  </Page>
);

export const StackScreen = defineScreen({
  name: 'setting-center/short-message-recharge/reject-result',
  component: SeveralAccounts,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
