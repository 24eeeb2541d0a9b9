/** Who is photographed, as the form at checkout holds it. */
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
