import { useEffect, useLayoutEffect, useState } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { declarationOf, loadScreen } from '#/app/registry';
import { screens } from '#/app/screens';
import { Page } from '#/components/Page';
import { Text } from '#/components/Text';
import { processError } from '#/services/crashReport';
import { $t } from '#/services/intl';
import type { ScreenDeclaration, ScreenProps } from '#/services/screenDefinition';

const registered = new Map(screens.map((screen) => [screen.name, screen]));

/** Holds a screen's place until its module is here. */
export function ScreenFrame({ navigation, route }: ScreenProps) {
  const screen = registered.get(route.name)!;
  const [declaration, setDeclaration] = useState(() => declarationOf(screen.name));
  const [tries, setTries] = useState(1);
  const [failedTry, setFailedTry] = useState(0);

  useEffect(() => {
    if (declaration) return;
    loadScreen(screen).then(setDeclaration, (error) => {
      processError(error, '页面加载异常', { screen: screen.name });
      setFailedTry(tries);
    });
  }, [screen, declaration, tries]);

  // The header now follows what the module declares.
  useLayoutEffect(() => {
    if (declaration?.options) navigation.setOptions({});
  }, [declaration, navigation]);

  if (declaration) {
    const Screen = declaration.component as ScreenDeclaration['component'];
    return <Screen navigation={navigation} route={route} />;
  }
  if (failedTry !== tries) return <Page />;
  return (
    <Page>
      <Pressable role="button" style={styles.retry} onPress={() => setTries(tries + 1)}>
        <Text color="grey">{$t({ defaultMessage: '加载失败，点击重试' })}</Text>
      </Pressable>
    </Page>
  );
}

const styles = StyleSheet.create({ retry: { flex: 1, alignItems: 'center', justifyContent: 'center' } });
