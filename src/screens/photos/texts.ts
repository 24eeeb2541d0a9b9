export const NO_SUCH_PHOTO = { picture: 'photo', text: '没有找到这张照片' }
