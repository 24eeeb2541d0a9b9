/** Opens the browser's file dialog for pictures. Resolves with an empty list when cancelled. */
export function choosePictureFiles(several: boolean): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: 'image/*',
    multiple: several,
    hidden: true,
  })
  // iOS ignores inputs outside the document
  document.body.append(input)
  return new Promise(resolve => {
    input.onchange = input.oncancel = () => {
      input.remove()
      resolve(Array.from(input.files ?? []))
    }
    input.click()
  })
}
