import { Linking } from 'react-native';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { messageOf } from '#/services/http/reply';
import { sureAddress } from '#/services/platform/openAddress';
import { $t } from '#/services/text/intl';

/** Has the server write a statement (对账单), and opens the file. */
export function useStatement<Query>(write: (query: Query) => Promise<string | undefined>): (query: Query) => void {
  const { run } = useRequest(async (query: Query) => sureAddress(await write(query)), {
    // The file is there, whether or not the device has something to show it with.
    onSuccess: (address) => void Linking.openURL(address).catch((error) => console.warn(error)),
    onError: (error) =>
      Modal.error(
        $t({ defaultMessage: '提示' }),
        $t({ defaultMessage: '导出失败 {message}' }, { message: messageOf(error) }),
      ),
  });
  return (query) => void run(query);
}
