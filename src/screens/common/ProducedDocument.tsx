import { useEffect } from 'react';
import { Platform } from 'react-native';
import { useBackHandler } from '#/components/hooks/useBackHandler';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Page } from '#/components/page/Page';
import { Result } from '#/components/page/Result';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { copyText } from '#/services/platform/clipboard';
import { openAddress } from '#/services/platform/openAddress';
import { $t } from '#/services/text/intl';

export interface ProducedParams {
  /** The address of the document. */
  url: string;
  type?: string;
  title?: string;
  message?: string;
}

/** Shows that the server has made a table or a PDF, with the way to open it. */
export function ProducedDocument({ navigation, route }: ScreenProps<ProducedParams>) {
  // The back key of phones opens the document, like the first action of every result. The back button of browsers
  // leaves the screen.
  const isWayOut = Platform.OS === 'web';
  const takesBackKey = useBackHandler(isWayOut ? navigation.goBack : undefined);
  useEffect(() => {
    takesBackKey.current = isWayOut;
  });
  if (!route.params) return <Page />;
  const {
    url,
    type = 'success',
    title = $t({ defaultMessage: '下载成功' }),
    message = $t({ defaultMessage: '单据表格下载成功' }),
  } = route.params;

  const view = () => void openAddress(url).catch(tellFailure);
  const copy = async () => {
    await copyText(url);
    Toast.success($t({ defaultMessage: '复制成功' }), 2, undefined, false);
  };
  return (
    <Page>
      <Result
        type={type}
        title={title}
        message={message}
        actions={[
          { text: $t({ defaultMessage: '查看' }), onPress: view },
          { text: $t({ defaultMessage: '复制链接' }), onPress: () => void copy() },
        ]}
      />
    </Page>
  );
}
