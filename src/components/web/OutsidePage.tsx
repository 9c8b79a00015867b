import { type ReactNode, useState } from 'react';
import { Linking, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { NoData } from '#/components/page/NoData';
import { Spin } from '#/components/page/Spin';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { canFrame, PageFrame } from '#/components/web/PageFrame';
import type { PageFrameProps } from '#/components/web/PageFrame.native';
import { webAddress } from '#/services/platform/webAddress';
import { $t } from '#/services/text/intl';

interface Props extends Omit<PageFrameProps, 'address' | 'onLoadEnd'> {
  url: string;
}

/** A foreign page inside the app, covered until it has loaded for the first time. */
export function OutsidePage({ url, ...rest }: Props) {
  const [loading, setLoading] = useState(true);
  const address = webAddress(url);

  if (!address) return <Instead text={$t({ defaultMessage: '页面地址不正确，无法打开' })} />;
  if (!canFrame())
    return (
      <Instead text={$t({ defaultMessage: '当前浏览器不能在应用内显示该页面' })}>
        <Button type="primary" onPress={() => Linking.openURL(address.href)}>
          {$t({ defaultMessage: '在浏览器中打开' })}
        </Button>
      </Instead>
    );
  return (
    <Spin loading={loading}>
      <PageFrame {...rest} address={address} onLoadEnd={() => setLoading(false)} />
    </Spin>
  );
}

const Instead = ({ text, children }: { text: string; children?: ReactNode }) => (
  <View style={styles.instead}>
    <NoData text={text} />
    {children}
  </View>
);

const styles = StyleSheet.create({
  instead: { flex: 1, justifyContent: 'center', gap: whitespace_lg, padding: whitespace_lg, backgroundColor: '#fff' },
});
