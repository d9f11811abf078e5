/**
 * Maps item ids to picture names where the two differ. Content names only gain a prefix,
 * `c007_basket` becoming `deco-c007_basket`, while harvest names also swap their underscore for a
 * hyphen, `harvest044_moospilz` becoming `harvest044-moospilz`.
 */
const content = ['cushion', 'lantern', 'basket', 'chimes', 'planter', 'tunnel', 'hammock', 'projector']
const harvests = [
  'honigklee',
  'samtbeere',
  'regenbohne',
  'laternenkuerbis',
  'moospilz',
  'kristallruebe',
  'glutpaprika',
  'sternlinse',
  'tautomate',
  'freundschaftserbse',
  'mondbeere',
  'regenbogenmais',
]

/** Items whose picture has another name. */
export const itemPictures: Readonly<Record<string, string>> = {
  deco_lamp: 'deco-laterne',
  deco_plant: 'deco-topf',
  deco_frame: 'deco-gartenrahmen',
  deco_balloon: 'deco-ballon',
  deco_gnome: 'deco-gnom',
  deco_bunting: 'deco-fahne',
  garden_bucht: 'garden-background-bucht',
  ...Object.fromEntries(content.map(name => [`c007_${name}`, `deco-c007_${name}`])),
  ...Object.fromEntries(harvests.map(name => [`harvest044_${name}`, `harvest044-${name}`])),
}
