import { Activity, type ComponentType, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useBackHandler } from '#/components/hooks/useBackHandler';
import { BottomTabs } from '#/components/page/BottomTabs';
import { Fence } from '#/components/page/Fence';
import { AboveBar } from '#/components/page/foot';
import { Page } from '#/components/page/Page';
import { TryAgain } from '#/components/page/TryAgain';
import { Apps, Reports } from '#/screens/homepage/AppsTab';
import { Home } from '#/screens/homepage/home/HomeTab';
import { RenderTabIcon, type TabName } from '#/screens/homepage/RenderTabIcon';
import { Service } from '#/screens/homepage/ServiceTab';
import { Settings } from '#/screens/homepage/SettingsTab';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

interface Tab {
  name: TabName;
  label: string;
  /** The content with its own title bar. */
  content: ComponentType<{ navigation: ScreenNavigation }>;
}

const tabsFor = (showContact: boolean): Tab[] => [
  { name: 'home', label: $t({ defaultMessage: '首页' }), content: Home },
  { name: 'apps', label: $t({ defaultMessage: '应用' }), content: Apps },
  { name: 'reports', label: $t({ defaultMessage: '数据' }), content: Reports },
  { name: 'settings', label: $t({ defaultMessage: '设置' }), content: Settings },
  ...(showContact ? [{ name: 'service' as const, label: $t({ defaultMessage: '在线客服' }), content: Service }] : []),
];

function Homepage({ navigation }: ScreenProps) {
  const tabs = tabsFor(useSession(({ preferences }) => preferences.showContact));
  const [chosen, setChosen] = useState<TabName>('home');
  const [visited, setVisited] = useState<TabName[]>(['home']);
  // The service tab may be switched off while it is open.
  const active = tabs.some(({ name }) => name === chosen) ? chosen : 'home';
  const open = (name: TabName) => {
    setChosen(name);
    setVisited((known) => (known.includes(name) ? known : [...known, name]));
  };

  // The back key first returns to the home tab.
  const isBackTaken = useBackHandler(() => {
    isBackTaken.current = active !== 'home';
    open('home');
  });

  return (
    <Page>
      <AboveBar>
        {tabs.map(({ name, content: Content }) =>
          visited.includes(name) ? (
            // Keeps the state of hidden tabs without updating them.
            <Activity key={name} mode={name === active ? 'visible' : 'hidden'}>
              <View role="tabpanel" style={styles.content}>
                {/* An error in another tab must not remove the settings with the sign-out. */}
                <Fence screen={`homepage/index ${name}`} instead={(tryAgain) => <TryAgain onPress={tryAgain} />}>
                  <Content navigation={navigation} />
                </Fence>
              </View>
            </Activity>
          ) : null,
        )}
      </AboveBar>
      <BottomTabs
        tabs={tabs}
        active={active}
        renderIcon={(name, focused) => <RenderTabIcon name={name} focused={focused} />}
        onPress={open}
      />
    </Page>
  );
}

const styles = StyleSheet.create({ content: { flex: 1 } });

export const StackScreen = defineScreen({
  name: 'homepage/index',
  component: Homepage,
  options: { title: $t({ defaultMessage: '首页' }), headerShown: false, gestureEnabled: false },
});
