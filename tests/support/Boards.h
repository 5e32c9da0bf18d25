#pragma once
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/GuiRectAnim.h"
#include "tests/support/Screen.h"

/// A component whose settings stand before its creation call, as a scene file has it.
template <class T, class Settings>
T* Placed(engine::SceneObject* object, Settings settings) {
    object->SetActive(false);
    T* component = object->Add<T>();
    settings(*component);
    object->SetActive(true);
    return component;
}

/// A screen whose boards have one panel each: `Boards boards({Board::playMenu, Board::settings});`
struct Boards : Screen {
    using Board = BoardManager::Board;
    BoardManager* manager;

    explicit Boards(std::initializer_list<Board> filled) {
        manager = Placed<BoardManager>(engine::SceneObject::Create("Boards"), [&](BoardManager& all) {
            all.boards.resize(size_t(Board::adBreak) + 1);
            for (Board board : filled) all.boards[size_t(board)] = Add(board);
        });
    }

    BoardAnim* operator[](Board board) const { return manager->GetBoard(board); }
    GuiRectAnim* Panel(Board board) const { return (*this)[board]->guiRectAnims.front(); }
    /// Its panel is on the screen, or on the way there.
    bool IsSeen(Board board) const { return Panel(board)->show; }

private:
    BoardAnim* Add(Board board) const {
        Element root = Element(engine::NameOf(board), *this).Full();
        auto* panel = Element("Panel", root).Size(400, 200).With<GuiRectAnim>();
        return Placed<BoardAnim>(root, [&](BoardAnim& anim) { anim.guiRectAnims = {panel}; });
    }
};

/// The phone's back key.
inline void PressBack() {
    engine::Input::Feed(engine::InputEvent::KeyPress(engine::Keys::Escape));
    RunFrames(1);
    engine::Input::Feed(engine::InputEvent::KeyRelease(engine::Keys::Escape));
    RunFrames(1);
}
