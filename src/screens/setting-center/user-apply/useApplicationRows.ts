import { type FormGroup, type FormRow, picked } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { pickOption, pickOptions } from '#/components/picker/pickers';
import { getSubAPP } from '#/services/fund/subMerchants';
import { messageOf } from '#/services/http/reply';
import { APP_TYPE_TRELIX, APP_TYPE_VIO } from '#/services/platform/appConstants';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { isMobile } from '#/services/user/phone';
import {
  isPhoneKnown,
  listApplicationService,
  listUserCenterBranchGroupService,
  listUserCenterRoleService,
  listVioDepartmentService,
  type Named,
} from '#/services/user/userCenterService';
import {
  type ApplicationDraft,
  settingsFor,
  withSettings,
  withSubMerchants,
} from '#/trade/user/application/application';
import { passwordRule } from '#/trade/user/passwordRows';

type Draft = ApplicationDraft;
type Row = FormRow<Draft>;

const named = ({ id, name }: Named): Option<number> => ({ value: id, label: name });
const tell = (error: unknown) => Modal.error(messageOf(error));

/** A row for several options, which the draft holds by their values. */
function optionsRow<Value>(
  title: string,
  pickerTitle: string,
  offered: readonly Option<Value>[],
  chosen: readonly Value[],
  follow: (draft: Draft, values: Value[]) => Partial<Draft>,
): Row {
  const value = offered.filter((option) => chosen.includes(option.value));
  return {
    type: 'choice',
    title,
    text: value.map(({ label }) => label).join() || undefined,
    open: () =>
      picked(pickOptions<Value>({ title: pickerTitle, value, fetch: async () => [...offered] }), (held, options) =>
        follow(
          held,
          options.map((option) => option.value),
        ),
      ),
  };
}

/** What an application asks for, as rows of a form, with the lists that it chooses from. */
export function useApplicationRows(
  draft: Draft,
  change: (update: (held: Draft) => Draft) => void,
): { person: FormGroup<Draft>[]; groups: FormGroup<Draft> } {
  const ownBranches = useSession(({ user }) => user.branchs);
  const appTypes = useSession(({ unionUser }) => unionUser.app_types);
  const { data: roles = [] } = useLoad(() => listUserCenterRoleService({ enable_apply: true }), [], { onError: tell });
  const { data: branchGroups = [] } = useLoad(listUserCenterBranchGroupService, [], { onError: tell });
  const { data: systems = [] } = useLoad(listApplicationService, [], { onError: tell });
  const { data: departments = [] } = useLoad(listVioDepartmentService, [], { onError: tell });
  const paysByTrelix = appTypes.includes(APP_TYPE_TRELIX);
  const { data: merchants = [] } = useLoad(async () => (paysByTrelix ? getSubAPP() : []), [paysByTrelix]);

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
  const offeredSystems = appTypes.flatMap((type) =>
    systems.filter(({ app_type }) => app_type === type).map(({ app_type, name }) => ({ value: app_type, label: name })),
  );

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
          roles.map(named),
          draft.roles,
          (_, chosen) => ({ roles: chosen }),
        ),
        required: true,
      },
      {
        ...optionsRow(
          $t({ defaultMessage: '允许登录系统' }),
          $t({ defaultMessage: '选择登录系统' }),
          offeredSystems,
          draft.app_types,
          (_, app_types) => ({ app_types }),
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
        departments
          .filter(({ department_actived }) => department_actived)
          .map(({ department_name }) => ({ value: department_name, label: department_name })),
        settingsFor(draft, APP_TYPE_VIO).item_departments ?? [],
        (held, item_departments) => withSettings(held, APP_TYPE_VIO, { item_departments }),
      ),
    ],
  };
  const payment = draft.app_types.includes(APP_TYPE_TRELIX) && {
    title: $t({ defaultMessage: 'Tamblo支付-基本信息' }),
    rows: [
      optionsRow(
        $t({ defaultMessage: '所属子商户' }),
        $t({ defaultMessage: '选择所属子商户' }),
        merchants.map(({ out_sub_id, sub_app_name }) => ({ value: out_sub_id, label: sub_app_name })),
        settingsFor(draft, APP_TYPE_TRELIX).out_sub_ids ?? [],
        withSubMerchants,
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
          branchGroups.map(named),
          (draft.simple_branch_groups ?? []).map(({ id }) => id),
          (_, chosen) => ({ simple_branch_groups: branchGroups.filter(({ id }) => chosen.includes(id)) }),
        ),
      ],
    },
  };
}
