/*
 * Gathers the picture folders into three lists, each a new vector in the order written here.
 */
#include "Motifs.h"

std::vector<PictureFolder> Icons() {
  return {Contact(), Offers(), Party(), Food(), Christmas(), Animals(), School(), Services()};
}

std::vector<PictureFolder> ClipArt() { return {TreesAndFlowers(), Sport(), Meals(), Festivals(), Town()}; }

std::vector<PictureFolder> Drawings() {
  return {Corners(), Dividers(), Frames(), Wreaths(), Seals(), Ribbons()};
}
