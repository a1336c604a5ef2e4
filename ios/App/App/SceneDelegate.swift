import UIKit
import Capacitor
import CoreSpotlight

class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    var window: UIWindow?

    private lazy var cover = UIStoryboard(name: "LaunchScreen", bundle: nil).instantiateInitialViewController()?.view

    func scene(_ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions) {
        guard let windowScene = scene as? UIWindowScene else { return }

        let main = MainViewController()
        window = UIWindow(windowScene: windowScene)
        window?.rootViewController = main
        window?.makeKeyAndVisible()

        SceneDelegateProxy.shared.scene(scene, willConnectTo: session, options: connectionOptions)
        connectionOptions.userActivities.forEach(openFound)

        // The plugin begins to listen only now, so the system may not tell it which notification has started the app.
        if let tapped = connectionOptions.notificationResponse {
            main.loadViewIfNeeded()
            main.bridge?.notificationRouter.pushNotificationHandler?.didReceive(response: tapped)
        }
    }

    func scene(_ scene: UIScene, openURLContexts URLContexts: Set<UIOpenURLContext>) {
        SceneDelegateProxy.shared.scene(scene, openURLContexts: URLContexts)
    }

    func scene(_ scene: UIScene, continue userActivity: NSUserActivity) {
        SceneDelegateProxy.shared.scene(scene, continue: userActivity)
        openFound(userActivity)
    }

    /// The system takes its picture of the app right after this. The web view would hide the member's figures too late.
    func sceneDidEnterBackground(_ scene: UIScene) {
        guard let window, let cover else { return }
        cover.frame = window.bounds
        window.addSubview(cover)
    }

    func sceneWillEnterForeground(_ scene: UIScene) {
        cover?.removeFromSuperview()
    }

    /// The system's search has opened the app.
    private func openFound(_ activity: NSUserActivity) {
        guard activity.activityType == CSSearchableItemActionType,
              let uri = activity.userInfo?[CSSearchableItemActivityIdentifier] as? String else { return }
        SystemSearchPlugin.open(uri)
    }
}
