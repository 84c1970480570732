/*
 * Adds the gallery's types to the registry in one call. They are template arguments, so a new
 * component needs its header included here as well as its name in the list, and a misspelt name
 * fails at compile time rather than when data is loaded.
 */
#include "client/gallery/GalleryRegistration.h"

#include "client/gallery/GalleryChat.h"
#include "client/gallery/GalleryCountdown.h"
#include "client/gallery/GalleryCounter.h"
#include "client/gallery/GalleryDice.h"
#include "client/gallery/GalleryFlight.h"
#include "client/gallery/GalleryHero.h"
#include "client/gallery/GalleryLinks.h"
#include "client/gallery/GalleryList.h"
#include "client/gallery/GalleryPanel.h"
#include "client/gallery/GalleryPlayer.h"
#include "client/gallery/GalleryPopup.h"
#include "client/gallery/GalleryScene.h"
#include "client/gallery/GalleryStart.h"
#include "engine/data/TypeRegistry.h"

namespace client {

void RegisterGallery(engine::TypeRegistry& types) {
    types.Add<GalleryChat, GalleryList, GalleryCountdown, GalleryCounter, GalleryDice, GalleryFlight,
              GalleryHero, GalleryLinks, GalleryPanel, GalleryPlayer, GalleryPopup, GalleryScene,
              GalleryStart>();
}

}  // namespace client
