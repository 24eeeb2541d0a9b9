export const STILL_UPLOADING = '正在上传，请稍后提交～'
