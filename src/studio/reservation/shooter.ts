/** The form for the person in the photos. */
export const newShooter = () => ({
  userName: '',
  userBirth: '',
  userSex: '',
  isNotSelf: false,
  contactPhone: '',
  /** "12周" */
  pregnancyWeek: '',
})
export type Shooter = ReturnType<typeof newShooter>
