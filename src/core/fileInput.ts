/** The browser's own choice of pictures; none when the customer closes it. */
export function choosePictureFiles(several: boolean): Promise<File[]> {
  const input = Object.assign(document.createElement('input'), {
    type: 'file',
    accept: 'image/*',
    multiple: several,
    hidden: true,
  })
  // iOS loses the answer of an input that is not in the document
  document.body.append(input)
  return new Promise(resolve => {
    input.onchange = input.oncancel = () => {
      input.remove()
      resolve(Array.from(input.files ?? []))
    }
    input.click()
  })
}
