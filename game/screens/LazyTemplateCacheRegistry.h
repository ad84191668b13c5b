#pragma once

// Whoever keeps templates or popups for later says here how to drop them; a change of scene then drops them all.
//   LazyTemplateCacheRegistry::Register(LazyTemplateCacheRegistry::Of<&AlbumPopups::Clear>(this));
namespace LazyTemplateCacheRegistry {

// Two are the same when they call the same operation on the same object.
struct Cleanup {
    void (*operation)(void* owner) = nullptr;
    void* owner = nullptr;
    bool operator==(const Cleanup&) const = default;
};

template <auto Operation, class Owner>
Cleanup Of(Owner* owner) {
    return {[](void* on) { (static_cast<Owner*>(on)->*Operation)(); }, owner};
}

void Register(Cleanup cleanup);
void Unregister(Cleanup cleanup);  // at the latest when its owner is destroyed
void ClearAll();                   // the last registered first; all stay registered

}
