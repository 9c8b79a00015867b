import { StyleSheet, View } from 'react-native';
import { RoleWrap } from '#/components/text/RoleWrap';
import { Text } from '#/components/text/Text';
import { scaleFont, scaleSize } from '#/components/theme/sizeScale';
import { primary_color, whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { useSession } from '#/services/session/session';

/** Shows the signed-in user with company and branch. */
export function Profile() {
  const { userName, bookCode, bookName } = useSession(({ user }) => user);
  const { name, company, simple_roles } = useSession(({ unionUser }) => unionUser);
  const shownName = userName || name;
  const role = simple_roles[0]?.name;
  return (
    <View style={styles.band}>
      <View style={styles.initial}>
        <Text size={scaleFont(44)} color="primary" fontWeight="bold">
          {[...shownName][0]}
        </Text>
      </View>
      <View style={styles.words}>
        <View style={styles.name}>
          <Text size={scaleFont(36)} color="#fff" fontWeight="bold" numberOfLines={1} style={styles.shrinks}>
            {shownName}
          </Text>
          {role && <RoleWrap value={role} />}
        </View>
        <Text color="#fff" numberOfLines={1}>
          {[bookCode || company.id, bookName || company.name].filter(Boolean).join(' | ')}
        </Text>
      </View>
    </View>
  );
}

const INITIAL = scaleSize(96);

const styles = StyleSheet.create({
  band: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: whitespace_lg,
    paddingHorizontal: whitespace_lg,
    paddingTop: whitespace,
    paddingBottom: whitespace_lg * 1.5,
    backgroundColor: primary_color,
  },
  initial: {
    width: INITIAL,
    height: INITIAL,
    borderRadius: INITIAL / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#fff',
  },
  words: { flex: 1, gap: whitespace_xs },
  name: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
  shrinks: { flexShrink: 1 },
});
