import { addPictures, type Delivered } from './catalogue'

const families = import.meta.glob<Record<string, Delivered>>('./delivered/*.json', {
  eager: true,
  import: 'default',
})

/** Every painted picture that the game has. */
export const install = (): void => addPictures(Object.values(families))
