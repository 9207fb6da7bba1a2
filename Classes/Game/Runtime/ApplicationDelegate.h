#pragma once

#include "engine/loop/Application.h"

#include <string>

/// Starts the game: prepares the writable folder, opens the first package, makes the view and hands over to the game
/// manager.
class ApplicationDelegate : public engine::Application {
public:
    void chooseSurface() override;
    bool launch() override;
    void enterBackground() override;
    void enterForeground() override;

    /// Copies the resource packages that are missing or differ in size into the writable folder.
    bool checkUnpackPkgs();
    /// A copy that cannot be opened gives way to the package that the app holds.
    static bool openPackage(const std::string& name);
    /// Fits the design size of the options to the shape of the host's view.
    static void makeView();

private:
    void prepareFolder() const;
    bool openFirstPackage() const;
    void startGame() const;

    std::string resourceRoot;
};
