/*
 * Offers the wardrobe's static table of panel pictures, with the hero's editor as its entry.
 */
#include "client/core/PanelPicture.h"

namespace client {
namespace {

constexpr PanelPicture PICTURES[] = {
    {PanelType::HeroEdit},
};

}  // namespace

std::span<const PanelPicture> WardrobePictures() {
    return PICTURES;
}

}  // namespace client
