/*
 * Runs the two ways of placing icons in a scene against scripted offers: single icons under an
 * IconContainer, and an overlay that fills the slots of a panel layout. Each offered picture is as
 * wide as its app's number, so the texture width tells which app is seen. Both fixtures build
 * their objects inactive; a test sets fields and offers first or later, activates the object and
 * runs frames so that loading can finish.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "OfferedIcons.h"
#include "sdk/crosspromo/icons/IconContainer.h"
#include "sdk/crosspromo/icons/InteractiveIconsUiOverlay.h"
#include "sdk/crosspromo/icons/SafeArea.h"
#include "tests/support/Screen.h"

using namespace Scripted;
using engine::SceneObject;
using engine::UiGroup;
using engine::UiTexture;
using testing::ElementsAre;
using namespace InteractiveIconsUI;
namespace panels = engine::panels;

namespace {

class SingleIcons : public testing::Test {
protected:
    SingleIcons() {
        StartCrossPromo();
        SceneObject* object = Element("Icons", screen);
        // Stays inactive until Start, so that the components begin only after a test has added its
        // icons and set their fields.
        object->SetActive(false);
        container = object->Add<IconContainer>();
        container->group = object->Add<UiGroup>();
    }
    InteractiveIconsUiSingleDisplay* Add(int priority) {
        // The priority also gives the position, 200 apart, so that each icon has a place of its
        // own to click.
        SceneObject* place = Element("Icon", container->Host()).At(float(priority) * 200, 0);
        auto* icon = place->Add<InteractiveIconsUiSingleDisplay>();
        icon->priority = priority;
        icon->image = place->Add<UiTexture>();
        icon->group = place->Add<UiGroup>();
        return icon;
    }
    void Start() {
        container->Host()->SetActive(true);
        RunFrames(5);
    }
    /// The number of the app that is to be seen; 0 without one.
    static int AppOn(const InteractiveIconsUiSingleDisplay* icon) {
        // Checked on every reading: the group's alpha and IsVisible must agree, or an icon could
        // count as visible while it is transparent.
        EXPECT_EQ(icon->group->alpha > 0, icon->IsVisible());
        return icon->IsVisible() ? icon->image->texture->Width() : 0;
    }

    Screen screen;
    IconContainer* container;
};

}  // namespace

TEST_F(SingleIcons, LoadInTheirOrderAndBringTheNextAppAfterATap) {
    // Created in the order 3, 1, 2, yet the apps are dealt out by priority, so first, second and
    // third get 1, 2 and 3.
    auto *third = Add(3), *first = Add(1), *second = Add(2);
    Start();
    EXPECT_EQ(AppOn(first), 0);
    EXPECT_EQ(container->group->alpha, 0);
    engine::Destroy(third);  // who waits for all may go
    third = Add(3);
    RunFrames(5);

    OfferIcons({IconOf(1), IconOf(2), IconOf(3), IconOf(4)});
    RunFrames(10);
    EXPECT_THAT((std::vector{AppOn(first), AppOn(second), AppOn(third)}), ElementsAre(1, 2, 3));
    EXPECT_EQ(container->group->alpha, 1);

    TakeHeard();
    Click(second);
    RunFrames(5);
    // Apps 1 to 3 were on the screen, so the tapped icon moves on to the spare one, 4.
    EXPECT_EQ(AppOn(second), 4);
    EXPECT_EQ(TakeHeard().front(), "click to 3");
}

TEST_F(SingleIcons, GoOnWaitingWhateverHappensToThem) {
    auto *asked = Add(1), *away = Add(2);
    Start();
    // Neither a Show before there is an ad nor three frames of inactivity may end the waiting;
    // both icons still get their app once there are offers.
    asked->Show();
    away->Host()->SetActive(false);
    RunFrames(3);
    away->Host()->SetActive(true);
    OfferIcons({IconOf(1), IconOf(2)});
    RunFrames(10);
    EXPECT_THAT((std::vector{AppOn(asked), AppOn(away)}), ElementsAre(1, 2));
}

TEST_F(SingleIcons, StayHiddenUntilTheyAreShown) {
    auto *one = Add(1), *other = Add(2);
    other->loadAdAtStart = false;
    OfferIcons({IconOf(1), IconOf(2)});
    Start();
    other->Show();
    // Hiding right after Show keeps the icon off the screen but does not stop its loading, so the
    // next Show needs no frames.
    other->Hide();
    RunFrames(5);
    EXPECT_EQ(AppOn(other), 0);
    other->Show();
    EXPECT_EQ(AppOn(other), 2) << "it has loaded meanwhile";

    one->Hide();
    // The container stays visible as long as one of its icons is. Only when the second is gone as
    // well does it turn transparent and let input through.
    EXPECT_EQ(container->group->alpha, 1);
    other->Unload();
    EXPECT_EQ(container->group->alpha, 0);
    EXPECT_FALSE(container->group->blocksInput);
    one->Show();
    EXPECT_EQ(AppOn(one), 1);
    EXPECT_EQ(container->group->alpha, 1);
    // One of the two apps is held already. If icons that are passed over were not given back, the
    // second call would find none.
    one->NextAd();
    one->NextAd();
    RunFrames(5);
    EXPECT_EQ(AppOn(one), 1) << "each icon that was passed over is free again";
}

namespace {

/// A screen of 1000 x 2000 layout units, each one pixel.
class IconOverlay : public testing::Test {
protected:
    IconOverlay() {
        StartCrossPromo();
        engine::Device::facts.screenSize = {1000, 2000};
        engine::Device::facts.dpi = 160;
        SceneObject* object = SceneObject::Create("Overlay");
        // Inactive until the test activates it, so the layout and the two flags are in place
        // before the overlay starts.
        object->SetActive(false);
        auto* document = object->Add<panels::Document>();
        document->layout = engine::Make<panels::Layout>();
        panels::LayoutNode area{.kind = "SafeArea"};
        for (int i = 0; i < 6; ++i) area.children.push_back({.classes = {"icon"}});
        document->layout->root.children = {area};
        overlay = object->Add<InteractiveIconsUiOverlay>();
        overlay->showIconsOnStart = overlay->overrideIconSizeInLayout = true;
    }
    std::shared_ptr<panels::Element> Root() const { return overlay->Get<panels::Document>()->Root(); }
    /// For each slot the number of the app to be seen; 0 without one.
    std::vector<int> Apps() const {
        std::vector<int> apps;
        // A slot counts only if it and the root are both displayed; the picture is not touched
        // otherwise, as an empty slot need not have one.
        for (const auto& slot : Root()->FindAll("", "icon"))
            apps.push_back(*Root()->style.display && *slot->style.display ? slot->style.picture->Get()->Width() : 0);
        return apps;
    }
    void Tap(int slot) const {
        const engine::Vector2 middle = Root()->FindAll("", "icon")[size_t(slot)]->WorldArea().Center();
        // The finger's y runs the other way from the layout's, so it is mirrored at the height of
        // 2000: a middle at y 300 is touched at 1700.
        Finger().At(middle.x, 2000 - middle.y).Down().Up();
    }

    InteractiveIconsUiOverlay* overlay;
};

}  // namespace

TEST_F(IconOverlay, FillsItsSlotsOnceAllPicturesAreThere) {
    overlay->Host()->SetActive(true);
    RunFrames(3);
    EXPECT_THAT(Apps(), ElementsAre(0, 0, 0, 0, 0, 0));
    OfferIcons({IconOf(1), IconOf(2), IconOf(3), IconOf(4)});
    RunFrames(10);
    EXPECT_THAT(Apps(), ElementsAre(1, 2, 3, 4, 0, 0));
    // The layout above names no size; with overrideIconSizeInLayout set, the width comes from the
    // overlay.
    EXPECT_NEAR(Root()->FindAll("", "icon")[0]->Area().width, 94.488f, 0.001f);

    TakeHeard();
    Tap(1);
    EXPECT_THAT(TakeHeard(), ElementsAre("click to 3"));
    overlay->Host()->SetActive(false);
    overlay->Host()->SetActive(true);
    // Switching the object off and on empties the slots at first, and the icons are back in the
    // same order after some frames. Root is asked for again on each use, so these checks see the
    // current layout.
    EXPECT_THAT(Apps(), ElementsAre(0, 0, 0, 0, 0, 0));
    RunFrames(5);
    EXPECT_THAT(Apps(), ElementsAre(1, 2, 3, 4, 0, 0));
    TakeHeard();
    Tap(3);
    EXPECT_THAT(TakeHeard(), ElementsAre("click to 3")) << "the new layout takes taps, too";
}

TEST_F(IconOverlay, LeavesOutAPictureThatCannotBeRead) {
    OfferIcons({IconOf(1), IconOf(2), IconOf(3)});
    // Has to come after OfferIcons, since IconOf writes a good picture to the same path.
    // StoredIcon writes one too, but it runs before Write and only its path is kept.
    engine::Files::Write(StoredIcon(2), "no picture");
    overlay->Host()->SetActive(true);
    RunFrames(10);
    EXPECT_THAT(Apps(), ElementsAre(1, 0, 3, 0, 0, 0));
}

TEST_F(IconOverlay, GivesItsIconsBack) {
    OfferIcons({IconOf(1), IconOf(2)});
    overlay->Host()->SetActive(true);
    // Together with showIconsOnStart this asks three times for the same icons, and still each app
    // appears once.
    overlay->ShowAll();
    overlay->ShowAll();
    RunFrames(10);
    EXPECT_THAT(Apps(), ElementsAre(1, 2, 0, 0, 0, 0));
    overlay->HideAll();
    EXPECT_THAT(Apps(), ElementsAre(0, 0, 0, 0, 0, 0));
    overlay->ShowAll();
    RunFrames(3);
    EXPECT_THAT(Apps(), ElementsAre(1, 2, 0, 0, 0, 0));

    auto* service = Core::GetService<CrossPromoService>();
    // The overlay holds both apps, so the service has none to give until UnloadAll. Hiding alone
    // would not have freed them.
    EXPECT_FALSE(service->GetAd<InteractiveIcon>());
    overlay->UnloadAll();
    overlay->UnloadAll();
    EXPECT_THAT(Apps(), ElementsAre(0, 0, 0, 0, 0, 0));
    EXPECT_TRUE(service->GetAd<InteractiveIcon>());
}

TEST_F(IconOverlay, KeepsItsIconsWithinTheSafeArea) {
    engine::Device::facts.dpi = 320;
    engine::Device::facts.safeArea = {20, 100, 940, 1800};
    OfferIcons({IconOf(1)});
    overlay->Host()->SetActive(true);
    RunFrames(10);
    const auto area = Root()->Find<SafeArea>();
    // At 320 dpi a layout unit is two pixels, so the safe area is halved: 20, 100, 940, 1800
    // becomes 10, 50, 470, 900.
    EXPECT_EQ(area->Area(), engine::Rect(10, 50, 470, 900));
}
