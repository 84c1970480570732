/*
 * Adds the gallery's component types to the registry in one call. The test fixture runs it after
 * the client's own registration, and a new component of this folder has to be added to the list
 * here.
 */
#include "tests/client/gallery/GalleryRegistration.h"

#include "engine/data/TypeRegistry.h"
#include "tests/client/gallery/GalleryChat.h"
#include "tests/client/gallery/GalleryCounter.h"
#include "tests/client/gallery/GalleryDice.h"
#include "tests/client/gallery/GalleryFlight.h"
#include "tests/client/gallery/GalleryHero.h"
#include "tests/client/gallery/GalleryLinks.h"
#include "tests/client/gallery/GalleryList.h"
#include "tests/client/gallery/GalleryPopup.h"
#include "tests/client/gallery/GalleryStart.h"

namespace client {

void RegisterGallery(engine::TypeRegistry& types) {
    types.Add<GalleryChat, GalleryList, GalleryCounter, GalleryDice, GalleryFlight, GalleryHero, GalleryLinks,
              GalleryPopup, GalleryStart>();
}

}  // namespace client
