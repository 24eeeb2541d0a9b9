export const STEP_TEXTS = ['验证旧手机号', '绑定新手机', '绑定成功']
