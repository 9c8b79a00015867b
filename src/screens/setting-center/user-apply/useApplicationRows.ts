import { type FormGroup, picked } from '#/components/form/formRows';
import { useRequest } from '#/components/hooks/useRequest';
import { pickOption } from '#/components/picker/pickers';
import { optionsRow, useOptionList } from '#/screens/setting-center/user-apply/optionsRow';
import { getSubAPP } from '#/services/fund/trelixPayLogService';
import { APP_TYPE_TRELIX, APP_TYPE_VIO } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { valuesOf } from '#/services/text/sharedEnums';
import { isMobile } from '#/services/user/phone';
import {
  isPhoneKnown,
  listApplicationService,
  listUserCenterBranchGroupService,
  listUserCenterRoleService,
  listVioDepartmentService,
  type UserCenterEntry,
} from '#/services/user/userCenterService';
import {
  settingsFor,
  type UserApplicationDraft,
  withSettings,
  withSubMerchants,
} from '#/trade/user/application/application';
import { passwordRule } from '#/trade/user/passwordRows';

type Draft = UserApplicationDraft;

const named = ({ id, name }: UserCenterEntry): Option<number> => ({ value: id, label: name });
/** Returns the rows of an application's form, with their options. */
export function useApplicationRows(
  draft: Draft,
  change: (update: (held: Draft) => Draft) => void,
): { person: FormGroup<Draft>[]; groups: FormGroup<Draft> } {
  const ownBranches = useSession(({ user }) => user.branchs);
  const appTypes = useSession(({ unionUser }) => unionUser.app_types);
  const roles = useOptionList(async () => (await listUserCenterRoleService({ enable_apply: true })).map(named));
  const branchGroups = useOptionList(async () => (await listUserCenterBranchGroupService()).map(named));
  const systems = useOptionList(async () => {
    const found = await listApplicationService();
    return appTypes.flatMap((type) =>
      found.filter(({ app_type }) => app_type === type).map(({ app_type, name }) => ({ value: app_type, label: name })),
    );
  });
  const departments = useOptionList(async () =>
    (await listVioDepartmentService())
      .filter(({ department_actived }) => department_actived)
      .map(({ department_name }) => ({ value: department_name, label: department_name })),
  );
  const merchants = useOptionList(
    async () =>
      (appTypes.includes(APP_TYPE_TRELIX) ? await getSubAPP() : []).map(({ out_sub_id, sub_app_name }) => ({
        value: out_sub_id,
        label: sub_app_name,
      })),
    // Few applications need a merchant, so a failure isn't shown.
    () => undefined,
  );

  const { run: lookUp } = useRequest(async (phone: string) => ({ phone, isKnown: await isPhoneKnown({ phone }) }), {
    toast: false,
    onSuccess: ({ phone, isKnown }) =>
      change((held) => (held.phone === phone ? { ...held, exists_flag: isKnown } : held)),
  });
  const typePhone = (_: Draft, phone: string): Partial<Draft> => {
    if (isMobile(phone)) void lookUp(phone);
    return { phone, exists_flag: true };
  };

  const branches = ownBranches.flatMap(({ branchUserCenterId, branchName }) =>
    branchUserCenterId ? { value: branchUserCenterId, label: branchName } : [],
  );
  const branch = branches.find(({ value }) => value === draft.branch_id);

  const person: FormGroup<Draft> = {
    rows: [
      {
        type: 'text',
        title: $t({ defaultMessage: '用户名' }),
        placeholder: $t({ defaultMessage: '请输入用户名' }),
        field: 'name',
        required: true,
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '手机号' }),
        placeholder: $t({ defaultMessage: '请输入手机号' }),
        value: draft.phone,
        follow: typePhone,
        required: true,
        keyboard: 'phone-pad',
        maxLength: 11,
      },
      {
        type: 'text',
        title: $t({ defaultMessage: '密码' }),
        placeholder: $t({ defaultMessage: '请输入密码' }),
        field: 'password',
        required: true,
        visible: !draft.exists_flag,
        masked: 'foreign',
        help: passwordRule(),
      },
      {
        type: 'choice',
        title: $t({ defaultMessage: '所属门店' }),
        required: true,
        text: branch?.label ?? draft.branch?.name,
        open: () =>
          picked(
            pickOption({ title: $t({ defaultMessage: '选择门店' }), value: branch, fetch: async () => branches }),
            (_, { value }) => ({ branch_id: value }),
          ),
      },
      {
        ...optionsRow(
          $t({ defaultMessage: '角色' }),
          $t({ defaultMessage: '选择角色' }),
          roles,
          draft.roles,
          (_, chosen) => ({ roles: valuesOf(chosen) }),
        ),
        required: true,
      },
      {
        ...optionsRow(
          $t({ defaultMessage: '允许登录系统' }),
          $t({ defaultMessage: '选择登录系统' }),
          systems,
          draft.app_types,
          (_, chosen) => ({ app_types: valuesOf(chosen) }),
        ),
        required: true,
      },
    ],
  };
  const retail = draft.app_types.includes(APP_TYPE_VIO) && {
    title: $t({ defaultMessage: 'Tamblo零售-基本信息' }),
    rows: [
      optionsRow(
        $t({ defaultMessage: '所属部门' }),
        $t({ defaultMessage: '选择所属部门' }),
        departments,
        settingsFor(draft, APP_TYPE_VIO).item_departments ?? [],
        (held, chosen) => withSettings(held, APP_TYPE_VIO, { item_departments: valuesOf(chosen) }),
      ),
    ],
  };
  const payment = draft.app_types.includes(APP_TYPE_TRELIX) && {
    title: $t({ defaultMessage: 'Tamblo支付-基本信息' }),
    rows: [
      optionsRow(
        $t({ defaultMessage: '所属子商户' }),
        $t({ defaultMessage: '选择所属子商户' }),
        merchants,
        settingsFor(draft, APP_TYPE_TRELIX).out_sub_ids ?? [],
        (held, chosen) => withSubMerchants(held, valuesOf(chosen)),
      ),
    ],
  };
  return {
    person: [person, retail, payment].filter((group) => !!group),
    groups: {
      rows: [
        optionsRow(
          $t({ defaultMessage: '门店分组' }),
          $t({ defaultMessage: '选择门店分组' }),
          branchGroups,
          (draft.simple_branch_groups ?? []).map(({ id }) => id),
          (_, chosen) => ({ simple_branch_groups: chosen.map(({ value, label }) => ({ id: value, name: label })) }),
        ),
      ],
    },
  };
}
