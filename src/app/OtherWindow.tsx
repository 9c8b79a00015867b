import { useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';
import { createRecords } from '#/app/storedRecords';
import { Button } from '#/components/button/Button';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { COLUMN } from '#/components/theme/appWindow';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { type Preferences, preferencesSlice } from '#/services/session/preferences';
import { $t } from '#/services/text/intl';
import { catalogueOf, localeOf, setCatalogue } from '#/services/text/languages';

/** Sets the language that the user has chosen in the other window. No other record is read while that window works. */
async function speakLikeThere(): Promise<void> {
  const preferences = (await createRecords()
    .read(preferencesSlice)
    .catch(() => undefined)) as Preferences | undefined;
  setCatalogue(await catalogueOf(localeOf(preferences?.locale)));
}

/** Replaces the app while another window of the browser uses it. */
export function OtherWindow({ takeOver }: { takeOver: () => Promise<void> }) {
  const [isReady, setReady] = useState(false);
  const [isPressed, setPressed] = useState(false);
  useEffect(() => {
    void speakLikeThere().then(() => setReady(true));
  }, []);

  if (!isReady) return null;
  return (
    <Page style={styles.page}>
      <Text size="h1" color="dark" fontWeight="bold">
        {$t({ defaultMessage: '应用已在另一个窗口中打开' })}
      </Text>
      <Text color="grey">
        {$t({
          defaultMessage:
            '同一时间只能使用一个窗口。在此继续后，另一个窗口会停止：未完成的单据会保留，其他未保存的修改会丢失。',
        })}
      </Text>
      <Button
        type="primary"
        size="lg"
        loading={isPressed}
        onPress={() => {
          setPressed(true);
          void takeOver();
        }}
      >
        {$t({ defaultMessage: '在此继续' })}
      </Button>
    </Page>
  );
}

const styles = StyleSheet.create({
  page: {
    width: '100%',
    maxWidth: COLUMN,
    marginHorizontal: 'auto',
    justifyContent: 'center',
    padding: whitespace_lg,
    gap: whitespace,
    backgroundColor: '#fff',
  },
});
